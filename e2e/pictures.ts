import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import type { App } from './app';
import { press } from './hand';

/** What a scanner reads in a picture. */
export async function scan(picture: string): Promise<string[]> {
  const file = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(file).buffer } });
  return (await readBarcodes(new Uint8Array(readFileSync(picture)))).map(({ text }) => text);
}

/** Draws a line on a pad; its points are parts of the pad's width and height. */
export async function draw({ page }: App, label: string, ...points: [x: number, y: number][]): Promise<void> {
  // What was drawn before may show behind it, under the same name.
  const pad = (await page.getByLabel(label, { exact: true }).last().boundingBox())!;
  const [first, ...more] = points.map(([x, y]) => [pad.x + x * pad.width, pad.y + y * pad.height] as const);
  await page.mouse.move(...first!);
  await page.mouse.down();
  for (const point of more) await page.mouse.move(...point, { steps: 10 });
  await page.mouse.up();
}

/** The size of a picture and its colours at some places. */
export const look = (app: App, path: string, places: [x: number, y: number][]) =>
  app.page.evaluate(
    async ([address, at]) => {
      const picture = await createImageBitmap(await (await fetch(address)).blob());
      const canvas = new OffscreenCanvas(picture.width, picture.height);
      const pen = canvas.getContext('2d')!;
      pen.drawImage(picture, 0, 0);
      const colours = at.map(([x, y]) => {
        const [red, green, blue] = pen.getImageData(x * picture.width, y * picture.height, 1, 1).data;
        return `${red},${green},${blue}`;
      });
      return { size: [picture.width, picture.height], colours };
    },
    [path, places] as const,
  );

/** A grey picture, on which everything else shows. */
export async function greyPicture({ page }: App, width = 700, height = 500) {
  const address = await page.evaluate(
    ([wide, high]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width: wide, height: high });
      const pen = canvas.getContext('2d')!;
      pen.fillStyle = '#808080';
      pen.fillRect(0, 0, canvas.width, canvas.height);
      return canvas.toDataURL('image/png');
    },
    [width, height] as const,
  );
  return { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from(address.split(',')[1]!, 'base64') };
}

/** What is chosen takes a while to come in, as from the cloud. */
export const slowFiles = ({ page }: App, milliseconds = 1000) =>
  page.evaluate((time) => {
    const fetchNow = window.fetch;
    window.fetch = async (address, options) => {
      if (typeof address === 'string' && address.startsWith('blob:')) await new Promise((resolve) => setTimeout(resolve, time));
      return fetchNow(address, options);
    };
  }, milliseconds);

/** Adds a grey picture; the browser's file dialog stands for the camera and the library. */
export async function addPicture(app: App, box: string, source?: string): Promise<void> {
  const picture = await greyPicture(app);
  const dialog = app.page.waitForEvent('filechooser');
  await press(app, box);
  if (source) await press(app, source);
  await (await dialog).setFiles(picture);
}
