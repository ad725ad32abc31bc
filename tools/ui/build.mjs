// Makes every picture again: node build.mjs [group ...]
import fs from 'node:fs';
import path from 'node:path';
import { here, open, module } from './lib/browser.mjs';
import { paint } from './lib/paint.mjs';

const out = process.env.OUT ? path.resolve(process.env.OUT) : path.resolve(here, '../../content/ui');
const groups = ['blocks', 'level', 'icons', 'spells', 'objects', 'title', 'effects'];
const wanted = process.argv.slice(2).length ? process.argv.slice(2) : [...groups, 'sky'];
const font = (name, file) => `@font-face{font-family:${name};src:url(${module('@expo-google-fonts/' + file)})}`;
const css = font('Baloo', 'baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf') + font('Lilita', 'lilita-one/400Regular/LilitaOne_400Regular.ttf') +
  '*{box-sizing:border-box;margin:0}.b{position:absolute;inset:0}';

const list = path.join(out, 'sprites.json');
let sprites = fs.existsSync(list) ? JSON.parse(fs.readFileSync(list)) : [];
const browser = await open();
for (const group of wanted) {
  const drawings = await (await import(`./draw/${group}.mjs`)).default(out);
  const folder = 'sprites/' + group;
  let entries;
  if (group === 'sky') entries = drawings;
  else {
    fs.rmSync(path.join(out, folder), { recursive: true, force: true });
    entries = await paint(browser, drawings, css, out, folder);
  }
  sprites = sprites.filter(s => s.group !== group).concat(entries.map(e => ({ ...e, group })));
  console.log(group, entries.length);
}
await browser.close();
const order = ['portraits', ...groups, 'sky', 'worlds']; // The first and the last are pictures of models.
sprites.sort((a, b) => order.indexOf(a.group) - order.indexOf(b.group));
fs.writeFileSync(list, '[\n' + sprites.map(s => ' ' + JSON.stringify(s)).join(',\n') + '\n]\n');
