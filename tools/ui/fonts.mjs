// Prepares the fonts as static TTF files with their licences. Needs pyftsubset (Debian: fonttools, python3-brotli).
import { execFileSync } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';

const here = import.meta.dirname, out = path.join(process.env.OUT ? path.resolve(process.env.OUT) : path.resolve(here, '../../content/ui'), 'fonts');
const pack = (name, file) => path.join(here, 'node_modules', name, file), expo = (name, file) => pack('@expo-google-fonts/' + name, file);

// every character whose two bytes lie in these rows of an old national code: exactly the common ones
function rows(code, from, to, low = 0xA1) {
  const d = new TextDecoder(code), all = new Set();
  for (let a = from; a <= to; a++) for (let b = low; b <= 0xFE; b++) { const c = d.decode(Uint8Array.of(a, b)); if ([...c].length === 1 && c !== '\uFFFD' && c > '\u00FF') all.add(c); }
  return [...all].join('');
}
const range = (a, b) => [...Array(b - a + 1)].map((_, i) => String.fromCodePoint(a + i)).join('');
const ascii = range(0x20, 0x7E) + '\u00A0×÷·…–—‘’“”€', cjk = ascii + range(0x3000, 0x301F) + range(0xFF01, 0xFF5E) + '★☆♪→←↑↓';
// rare ones that the game says nevertheless
const said = language => fs.readFileSync(path.join(here, '../../content/languages', language + '.json'), 'utf8');

const FONTS = [
  ['Baloo2-ExtraBold', expo('baloo-2', '800ExtraBold/Baloo2_800ExtraBold.ttf'), '*'],
  ['Nunito-ExtraBold', expo('nunito', '800ExtraBold/Nunito_800ExtraBold.ttf'), '*'],
  ['Nunito-Black', expo('nunito', '900Black/Nunito_900Black.ttf'), '*'],
  ['BalooBhaijaan2-ExtraBold-Arabic', pack('@fontsource/baloo-bhaijaan-2', 'files/baloo-bhaijaan-2-arabic-800-normal.woff2'), '*'],
  ['Fredoka-Bold-Hebrew', expo('fredoka', '700Bold/Fredoka_700Bold.ttf'), '*'],
  ['Kanit-Bold-Thai', expo('kanit', '700Bold/Kanit_700Bold.ttf'), ascii + range(0xE00, 0xE7F) + '\u25CC'],
  ['MPLUSRounded1c-ExtraBold-Japanese', expo('m-plus-rounded-1c', '800ExtraBold/MPLUSRounded1c_800ExtraBold.ttf'), cjk + range(0x3040, 0x30FF) + rows('euc-jp', 0xB0, 0xCF) + said('Japanese')],
  ['Jua-Regular-Korean', expo('jua', '400Regular/Jua_400Regular.ttf'), '*'],
  ['NotoSansSC-ExtraBold-Chinese', expo('noto-sans-sc', '800ExtraBold/NotoSansSC_800ExtraBold.ttf'), cjk + rows('gbk', 0xB0, 0xD7) + rows('big5', 0xA4, 0xC6, 0x40) + said('Chinese')],
];
const LICENCE = { 'Baloo2': expo('baloo-2', 'LICENSE_FONT'), Nunito: expo('nunito', 'LICENSE_FONT'), BalooBhaijaan2: pack('@fontsource/baloo-bhaijaan-2', 'LICENSE'),
  Fredoka: expo('fredoka', 'LICENSE_FONT'), Kanit: expo('kanit', 'LICENSE_FONT'), MPLUSRounded1c: expo('m-plus-rounded-1c', 'LICENSE_FONT'), Jua: expo('jua', 'LICENSE_FONT'), NotoSansSC: expo('noto-sans-sc', 'LICENSE_FONT') };

fs.rmSync(out, { recursive: true, force: true });
fs.mkdirSync(out, { recursive: true });
const temp = fs.mkdtempSync(path.join(os.tmpdir(), 'fonts-')), text = path.join(temp, 'text');
for (const [name, file, chars] of FONTS) {
  const to = path.join(out, name + '.ttf');
  fs.writeFileSync(text, chars);
  execFileSync('pyftsubset', [file, chars === '*' ? '--unicodes=*' : '--text-file=' + text, '--layout-features=*', '--no-hinting', '--name-IDs=*', '--notdef-outline', '--output-file=' + to], { stdio: ['ignore', 'ignore', 'inherit'] });
  console.log(name, Math.round(fs.statSync(to).size / 1024) + ' KB', chars === '*' ? '' : [...new Set(chars)].length + ' characters');
}
for (const [name, file] of Object.entries(LICENCE)) fs.copyFileSync(file, path.join(out, `OFL-${name}.txt`));
fs.rmSync(temp, { recursive: true });
