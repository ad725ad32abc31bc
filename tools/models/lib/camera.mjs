// Opens the viewer in a headless browser and hands out pictures.
import http from 'node:http';
import fs from 'node:fs';
import path from 'node:path';
import { chromium } from 'playwright-core';
const TYPES = { html: 'text/html', js: 'text/javascript', mjs: 'text/javascript', json: 'application/json', png: 'image/png' };
// CHROMIUM names the browser; without it the first one on the search path is taken
const browser = () => process.env.CHROMIUM || process.env.PATH.split(path.delimiter).flatMap(d => ['chromium', 'chromium-browser', 'google-chrome'].map(n => path.join(d, n))).find(f => fs.existsSync(f));
// `root` holds the models, `tools` the viewer and its notes
export async function open(root, tools, exe = browser()) {
  const s = http.createServer((q, a) => { const u = decodeURIComponent(q.url.split('?')[0]), [d, n] = u.startsWith('/tools/') ? [tools, u.slice(7)] : u.endsWith('.json') ? [tools, u] : [root, u], f = path.join(d, n); if (!f.startsWith(d) || !fs.existsSync(f) || fs.statSync(f).isDirectory()) { a.writeHead(404); return a.end(); } a.writeHead(200, { 'content-type': TYPES[f.split('.').pop()] || 'application/octet-stream' }); a.end(fs.readFileSync(f)); });
  await new Promise(r => s.listen(0, '127.0.0.1', r));
  const b = await chromium.launch({ executablePath: exe, args: ['--headless=new', '--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--disable-background-networking', '--disable-component-update', '--disable-sync', '--disable-quic', '--no-first-run'] });
  const p = await b.newPage(); p.on('console', m => { if (!/GPU stall|GL Driver/.test(m.text())) console.log('  page:', m.text()); }); p.on('pageerror', e => console.log('  page:', e.message));
  await p.goto(`http://127.0.0.1:${s.address().port}/tools/viewer/index.html`); await p.waitForFunction('window.ready', null, { timeout: 30000 });
  return {
    async shoot(file, kind, o) { const r = await p.evaluate(([k, o]) => window.shoot(k, o), [kind, o]); fs.mkdirSync(path.dirname(file), { recursive: true }); fs.writeFileSync(file, Buffer.from(r.png.split(',')[1], 'base64')); delete r.info.data; return r.info; },
    async close() { await b.close(); s.close(); },
  };
}
