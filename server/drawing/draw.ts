/*
 * Renders SVG markup in a headless Chromium and saves it as PNG files under the media folder. One
 * browser is launched for the whole run and shared by the steps, which run one after another; the
 * words of the command line choose the steps, and the browser is closed after the last.
 */
import { mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium, type Browser } from '@playwright/test';
import { findBrowser } from '../../scripts/browser';
import { planDrawings, pictureSize } from '../data/plans';
import { logos, portraits } from './figures';
import { takePhotos } from './photos';
import { planSvg } from './plans';
import { signs } from './signs';

/**
 * Draws the pictures of the sample data into server/media. `npx tsx server/drawing/draw.ts plans` draws
 * all but the photos, `... photos` the photos, `... photos wall 8` those named so, quickly and with grain.
 */

const media = join(__dirname, '..', 'media');

async function drawPlans(browser: Browser) {
  const page = await browser.newPage();
  mkdirSync(join(media, 'plans'), { recursive: true });
  for (const drawing of planDrawings) {
    // The screenshot below covers the viewport, so the viewport has to take the picture's size
    // first.
    await page.setViewportSize(pictureSize(drawing));
    await page.setContent(`<body style="margin:0">${planSvg(drawing)}</body>`);
    await page.screenshot({ path: join(media, 'plans', `${drawing.name}.png`) });
  }
}

/** Logos, portraits and signs. */
async function drawFigures(browser: Browser) {
  const page = await browser.newPage();
  const save = async (svg: string, file: string) => {
    mkdirSync(dirname(join(media, file)), { recursive: true });
    await page.setContent(`<body style="margin:0">${svg}</body>`);
    // Captures the svg element alone, so the picture's size follows from the width and height in
    // the markup, such as 320 by 320 for a portrait.
    await page.locator('svg').screenshot({ path: join(media, file) });
  };
  for (const brand of ['tenvara', 'lumo'] as const)
    for (const [index, logo] of logos(brand).entries()) await save(logo, `projects/${brand}-${index + 1}.png`);
  for (const [username, portrait] of Object.entries(portraits)) await save(portrait, `people/${username}.png`);
  for (const [file, sign] of Object.entries(signs)) await save(sign, file);
}

async function draw(what?: string, wanted?: string, samples?: string) {
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'],
  });
  // Without a word on the command line both conditions hold and everything is drawn.
  if (what !== 'photos') {
    await drawPlans(browser);
    await drawFigures(browser);
  }
  if (what !== 'plans') await takePhotos(browser, media, wanted, samples ? Number(samples) : undefined);
  await browser.close();
}

void draw(...process.argv.slice(2));
