// The biome atlas: one row, one tile a biome, and the list of its strips.
import fs from 'node:fs';
import { png } from './lib/png.mjs';
import { BIOMES, TILE, STRIP_W, STRIP_H, MARGIN, names, own, strips, colour, ramp, lightness } from './lib/palette.mjs';
import { clamp } from './lib/math.mjs';

export default function atlas(out, notes) {
  const W = TILE * BIOMES.length, px = new Uint8Array(W * TILE * 4).fill(255);
  BIOMES.forEach((b, n) => {
    const s = strips(b);
    names.forEach((name, i) => {
      const x0 = n * TILE + (i & 3) * STRIP_W, y0 = (i >> 2) * STRIP_H;
      for (let x = 0; x < STRIP_W; x++) {
        const c = colour(s[name], clamp((x + .5 - MARGIN) / (STRIP_W - 2 * MARGIN)));
        for (let y = 0; y < STRIP_H; y++) c.forEach((v, k) => px[((y0 + y) * W + x0 + x) * 4 + k] = Math.round(v * 255));
      }
    });
  });
  png(out + '/atlas.png', W, TILE, px);
  const r4 = v => v.map(x => +x.toFixed(5));
  const json = {
    texture: 'atlas.png', tile: TILE, tiles: BIOMES.length, scale: [1 / BIOMES.length, 1], filter: 'linear, no mipmaps, clamp',
    note: 'u runs from `from` to `to`, both in 0..1 of one tile, v downwards; a biome is chosen by adding its offset to scale * uv',
    biomes: BIOMES.map((b, i) => ({ id: b.id, column: i, offset: [i / BIOMES.length, 0], lightness: lightness(b.top), emblem: b.emblem, trees: b.trees, top: b.top, lip: b.lip, shaft: b.shaft })),
    strips: Object.fromEntries(names.map((n, i) => [n, { biome: i < own, from: r4(ramp(n, 0)), to: r4(ramp(n, 1)) }])),
  };
  fs.writeFileSync(notes + '/atlas.json', JSON.stringify(json, null, 1).replace(/\[\s+([^\[\]]*?)\s+\]/g, (_, s) => '[' + s.replace(/\s+/g, ' ') + ']') + '\n');
  return json;
}
