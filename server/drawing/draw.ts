import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { findBrowser } from '../../e2e/browser';
import { planDrawings, pictureSize } from '../data/plans';
import { planSvg } from './plans';

/** Draws the pictures of the sample data into server/media: `npx tsx server/drawing/draw.ts`. */

const media = join(__dirname, '..', 'media');

async function draw() {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  mkdirSync(join(media, 'plans'), { recursive: true });
  for (const drawing of planDrawings) {
    await page.setViewportSize(pictureSize(drawing));
    await page.setContent(`<body style="margin:0">${planSvg(drawing)}</body>`);
    await page.screenshot({ path: join(media, 'plans', `${drawing.name}.png`) });
  }
  await browser.close();
}

void draw();
