import { chromium } from '@playwright/test';
import { join } from 'node:path';
import { findBrowser } from '../scripts/browser';
import { brandShapes, type BrandShapes } from '../src/images/brandShapes';

/** Draws the pictures that the phones' own screens show of both apps: `npx tsx assets/draw.ts`. */

/** The mark in white, as large as `share` of a square of 100. */
function mark({ mark: { lines, width, dot }, dotOnColour }: BrandShapes, share: number, plain = false): string {
  const strokes = lines.map((line) => `<path d="${line}"/>`).join('');
  return `<g transform="translate(${50 - share * 50} ${50 - share * 50}) scale(${share})" fill="none" stroke="#fff"
    stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${strokes}
    <circle cx="${dot.cx}" cy="${dot.cy}" r="${dot.r}" fill="${plain ? '#fff' : dotOnColour}" stroke="none"/></g>`;
}

const ground = ({ light, deep }: BrandShapes) => `<defs><linearGradient id="g" x2="1" y2="1">
  <stop stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></linearGradient></defs>
  <rect width="100" height="100" fill="url(#g)"/>`;

const pictures: Record<string, { side: number; draw: (shapes: BrandShapes) => string }> = {
  icon: { side: 1024, draw: (shapes) => ground(shapes) + mark(shapes, 0.62) },
  // Android cuts its icons to the phone's shape and keeps only the middle two thirds for sure.
  'icon-foreground': { side: 1024, draw: (shapes) => mark(shapes, 0.42) },
  'icon-background': { side: 432, draw: ground },
  splash: { side: 600, draw: (shapes) => mark(shapes, 0.9) },
  notification: { side: 96, draw: (shapes) => mark(shapes, 0.9, true) },
};

async function draw() {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  for (const [brand, shapes] of Object.entries(brandShapes))
    for (const [name, { side, draw: content }] of Object.entries(pictures)) {
      await page.setViewportSize({ width: side, height: side });
      await page.setContent(`<style>body{margin:0}svg{display:block}</style>
        <svg width="${side}" height="${side}" viewBox="0 0 100 100">${content(shapes)}</svg>`);
      await page.screenshot({ path: join(__dirname, brand, `${name}.png`), omitBackground: true });
    }
  await browser.close();
}

void draw();
