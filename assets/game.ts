import { chromium } from '@playwright/test';
import { join } from 'node:path';
import { findBrowser } from '../scripts/browser';

/** Draws the pictures of the tap game: `npx tsx assets/game.ts`. */

const folder = join(__dirname, '../src/rewards/game/assets_game/images');

interface Drawing {
  /** The drawing's own measures, and how much larger its file is. */
  width: number;
  height: number;
  scale: number;
  content: string;
}

const stars = Array.from({ length: 60 }, (_, star) => {
  const [x, y] = [(star * 97) % 390, (star * 173) % 800];
  return `<circle cx="${x}" cy="${y}" r="${star % 7 ? 1 : 2.2}" opacity="${0.35 + (star % 5) * 0.13}"/>`;
}).join('');

const title = `
  <text x="150" y="64" font-size="54" fill="#FFD34E">ORBIT</text>
  <text x="150" y="112" font-size="46" fill="#FFFFFF">SCRAMBLE</text>`;

const drawings: Record<string, Drawing> = {
  alien: {
    width: 64,
    height: 64,
    scale: 4,
    content: `
      <g stroke="#4FA83D" stroke-width="3" stroke-linecap="round">
      <path d="M23 17 L17 7 M41 17 L47 7" />
      </g>
      <circle cx="16.5" cy="6.5" r="4" fill="#FFD34E" />
      <circle cx="47.5" cy="6.5" r="4" fill="#FFD34E" />
      <path d="M32 12 C49 12 57 24 55 36 C53 49 43 59 32 59 C21 59 11 49 9 36 C7 24 15 12 32 12 Z" fill="#7ED957" />
      <path d="M32 12 C40 12 46 15 50 19 C42 16 24 16 16 25 C18 17 24 12 32 12 Z" fill="#A9EE85" />
      <ellipse cx="22" cy="33" rx="8" ry="10" fill="#1B2447" transform="rotate(-14 22 33)" />
      <ellipse cx="42" cy="33" rx="8" ry="10" fill="#1B2447" transform="rotate(14 42 33)" />
      <circle cx="25" cy="29" r="3" fill="#FFFFFF" />
      <circle cx="45" cy="29" r="3" fill="#FFFFFF" />
      <path d="M25 48 Q32 54 39 48" fill="none" stroke="#1B2447" stroke-width="3" stroke-linecap="round" />`,
  },
  bomb: {
    width: 64,
    height: 64,
    scale: 4,
    content: `
      <g transform="rotate(40 32 32)">
      <path d="M25 48 Q32 68 39 48 Z" fill="#FFB02E" />
      <path d="M28.5 48 Q32 59 35.5 48 Z" fill="#FFE88A" />
      <path d="M21 32 L11 46 L22 45 Z M43 32 L53 46 L42 45 Z" fill="#D6303F" />
      <path d="M32 3 C43 13 45 32 41 48 H23 C19 32 21 13 32 3 Z" fill="#F3F6FB" />
      <path d="M32 3 C37 7.5 40 13 41.5 19 H22.5 C24 13 27 7.5 32 3 Z" fill="#EF4B59" />
      <circle cx="32" cy="28" r="6" fill="#3E7BD6" stroke="#1B2447" stroke-width="2.5" />
      </g>`,
  },
  time: {
    width: 64,
    height: 64,
    scale: 4,
    content: `
      <g stroke="#C47A00" stroke-width="5" stroke-linecap="round">
      <path d="M18 54 L13 60 M46 54 L51 60" />
      </g>
      <circle cx="15" cy="13" r="8" fill="#FFC23D" />
      <circle cx="49" cy="13" r="8" fill="#FFC23D" />
      <circle cx="32" cy="34" r="24" fill="#FFFFFF" stroke="#FFA51F" stroke-width="6" />
      <path d="M32 20 V34 L42 40" fill="none" stroke="#1B2447" stroke-width="4.5" stroke-linecap="round" stroke-linejoin="round" />
      <circle cx="32" cy="34" r="3.5" fill="#EF4B59" />`,
  },
  orbitScramble: {
    width: 300,
    height: 140,
    scale: 3,
    content: `
      <ellipse cx="150" cy="72" rx="142" ry="40" fill="none" stroke="#7FE3FF" stroke-width="3" opacity="0.5" transform="rotate(-8 150 72)"/>
      <circle cx="282" cy="45" r="8" fill="#FFD34E"/>
      <circle cx="22" cy="104" r="5" fill="#FF8BA0"/>
      <g font-family="sans-serif" text-anchor="middle" font-weight="900" font-style="italic">
        <g stroke="#241A55" stroke-width="9" stroke-linejoin="round">${title}</g>${title}
      </g>`,
  },
  spaceBG_2: {
    width: 390,
    height: 800,
    scale: 2,
    content: `
      <defs>
        <linearGradient id="sky" x1="0" y1="0" x2="0.4" y2="1">
          <stop offset="0" stop-color="#0D1033"/><stop offset="0.55" stop-color="#251B5C"/><stop offset="1" stop-color="#4A2A7A"/>
        </linearGradient>
        <linearGradient id="planet" x1="0" y1="0" x2="1" y2="1">
          <stop offset="0" stop-color="#FF9E7A"/><stop offset="1" stop-color="#B33C86"/>
        </linearGradient>
      </defs>
      <rect width="390" height="800" fill="url(#sky)"/>
      <circle cx="345" cy="90" r="46" fill="url(#planet)" opacity="0.9"/>
      <ellipse cx="345" cy="90" rx="76" ry="13" fill="none" stroke="#F7C9A8" stroke-width="5" opacity="0.6" transform="rotate(-18 345 90)"/>
      <circle cx="20" cy="770" r="120" fill="#6E4BB0" opacity="0.5"/>
      <circle cx="60" cy="735" r="18" fill="#53358F" opacity="0.6"/>
      <g fill="#FFFFFF">${stars}</g>`,
  },
};

async function draw() {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  for (const [name, { width, height, scale, content }] of Object.entries(drawings)) {
    const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
    await page.setContent(`<style>body{margin:0}svg{display:block}</style>
      <svg width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`);
    // The sky has no holes.
    const file =
      name === 'spaceBG_2' ? { path: join(folder, `${name}.jpg`), quality: 88 } : { path: join(folder, `${name}.png`) };
    await page.screenshot({ ...file, omitBackground: true });
    await page.close();
  }
  await browser.close();
}

void draw();
