// Makes everything again: node build.mjs [models | pictures]
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import atlas from './atlas.mjs';
import terrain from './terrain.mjs';
import forest from './forest.mjs';
import objects from './objects.mjs';
import heroes, { HEROES } from './heroes.mjs';
import effects from './effects.mjs';
import { open } from './lib/camera.mjs';

// What the game uses, what only these programs need, and pictures to look at.
const notes = path.dirname(fileURLToPath(import.meta.url)), out = path.resolve(notes, '../../content/models'), sheets = path.resolve(notes, '../../build/models');
const what = process.argv[2], list = {};
if (what !== 'pictures') {
  for (const d of ['terrain', 'trees', 'growth', 'objects', 'heroes', 'effects']) fs.rmSync(`${out}/${d}`, { recursive: true, force: true });
  const log = (name, info, extra) => { list[name + '.glb'] = { vertices: info.verts, triangles: info.tris, ...(info.clips.length && { clips: info.clips }), ...extra }; };
  atlas(out, notes); for (const make of [terrain, forest, objects, heroes, effects]) make(out, log);
  for (const [f, i] of Object.entries(list)) if (f.startsWith('heroes/') && i.triangles > 4000) throw new Error(`${f} is too heavy: ${i.triangles}`);
  fs.writeFileSync(notes + '/models.json', '{\n' + Object.entries(list).map(([k, v]) => ` ${JSON.stringify(k)}: ${JSON.stringify(v)}`).join(',\n') + '\n}\n');
}
if (what !== 'models') {
  const fine = out + '/.fine'; heroes(fine, () => {}, 8); // rounder heroes, for the portraits only
  objects(fine, () => {}, false); // without the volcano's flame: in the menu it moves
  const c = await open(out, notes), places = { portraits: {}, dioramas: {} };
  for (const k of [1, 2, 3]) await c.shoot(`${out}/textures/cloud_${k}.png`, 'clouds', { k });
  for (const hero in HEROES) for (const mood of ['calm', 'cheer', 'lost']) places.portraits[`${hero}_${mood}`] = await c.shoot(`${out}/portraits/${hero}_${mood}.png`, 'portrait', { hero, mood, dir: '.fine/heroes' });
  for (const world of ['ember_summit', 'lantern_hollow', 'singing_springs', 'glass_crown']) places.dioramas[world] = await c.shoot(`${out}/dioramas/${world}.png`, 'diorama', { world });
  for (const world of ['lantern_hollow', 'glass_crown']) await c.shoot(`${out}/dioramas/${world}_far.png`, 'island', { world });
  for (const biome of ['frost', 'sun', 'fern', 'ember']) for (const trees of [false, true]) await c.shoot(`${out}/columns/${biome}${trees ? '_trees' : ''}.png`, 'column', { biome, trees });
  const show = (dir, names, o = {}) => names.map((n, k) => ({ file: `${dir}/${n}`, ...o, ...(o.biomes && { biome: o.biomes[k % o.biomes.length] }) })), B = ['frost', 'sun', 'fern', 'ember', 'night', 'blossom', 'storm', 'root'], turned = { turn: Math.PI, scale: .9 };
  await c.shoot(`${sheets}/overview.png`, 'sheet', { cols: 8, cell: 2.15, w: 1800, deg: 40, lift: .42, items: [
    ...show('heroes', Object.keys(HEROES), { scale: .58 }), { file: 'effects/explosion', clip: 'Idle', time: .1 },
    ...show('objects', ['volcano', 'geyser', 'oracle', 'runestone_all'], turned), ...show('objects', ['volcano', 'geyser', 'oracle', 'runestone_all'], { ...turned, after: true, hide: ['Jet', 'Drops', 'Arrows'] }),
    ...show('trees', ['frost', 'sun', 'fern', 'ember', 'night', 'blossom', 'storm', 'any'].map(k => 'tree_' + k), { biomes: B, scale: 1.4 }),
    ...show('terrain', ['low_a', 'low_b', 'low_c', 'mid_b', 'mid_c', 'high_b', 'high_c', 'mid_a'].map(k => 'top_' + k), { biomes: B, land: true }),
    ...show('growth', ['frost_snow', 'sun_dune', 'fern_tuft', 'ember_rock', 'night_mushroom', 'any_tuft', 'frost_shard', 'any_rock'], { biomes: B, scale: 2.5 }),
    ...show('effects', ['fireball', 'projectile', 'drop', 'rune_bolt', 'chip'], { scale: 1.4, y: .35 }), ...show('terrain', ['lily', 'lily_pad'], { scale: 1.4 })] });
  console.log('test level:', await c.shoot(`${sheets}/check.png`, 'level', {}));
  await c.close(); fs.rmSync(fine, { recursive: true });
  fs.writeFileSync(notes + '/pictures.json', JSON.stringify(places, null, 1).replace(/\[\s+([^\[\]]*?)\s+\]/g, (_, s) => '[' + s.replace(/\s+/g, ' ') + ']') + '\n');
}
