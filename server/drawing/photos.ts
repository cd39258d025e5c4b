/*
 * Renders GLSL scenes in a browser page and stores them as JPEG files in the media folder.
 * `takePhotos` reads the scenes one by one through `readScene`, opens a fresh page for each
 * picture and runs `render` inside it. The image comes back as base64 text and is decoded and
 * written here. Pictures are made one after the other, and a shader that fails to compile ends the
 * whole run.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Browser } from '@playwright/test';

/**
 * Makes pictures that pass as photos. A scene file names its pictures in its first line, each with the
 * number by which the scene knows it and, where they differ, the picture's size in pixels:
 * `// defects/wall-crack 0, banners/pool 1 1200x900`.
 */

interface Scene {
  code: string;
  pictures: { path: string; variant: number; width: number; height: number }[];
}

/**
 * Whatever lies in this folder is read as a scene, except light.glsl, which is put before the code
 * of each scene.
 */
const folder = join(__dirname, 'scenes');

function readScene(file: string): Scene {
  const code = readFileSync(join(folder, file), 'utf8');
  const pictures = (code.split('\n')[0] ?? '')
    .replace('// ', '')
    .split(', ')
    .map((each) => {
      const [path = '', variant, size = '600x750'] = each.split(' ');
      const [width = 0, height = 0] = size.split('x').map(Number);
      return { path, variant: Number(variant), width, height };
    });
  return { code, pictures };
}

/** Runs in the page: draws in tiles, since one long draw would look like a hang to the browser. */
async function render({ code, variant, width, height, samples }: Record<string, string | number>) {
  // Playwright sends this function to the page as text, so it can reach its argument and the
  // page's globals, but no import or constant of this module.
  const canvas = document.createElement('canvas');
  canvas.width = Number(width);
  canvas.height = Number(height);
  // Without `preserveDrawingBuffer` the browser may clear the canvas in the pauses between tiles,
  // and the earlier tiles would be lost.
  const gl = canvas.getContext('webgl2', { preserveDrawingBuffer: true })!;
  const program = gl.createProgram();
  // One triangle reaching out to 3 covers the whole square from -1 to 1, and gl_VertexID picks its
  // corners, so no vertex buffer is needed.
  const corners = '#version 300 es\nvoid main(){gl_Position=vec4(vec2[3](vec2(-1,-1),vec2(3,-1),vec2(-1,3))[gl_VertexID],0,1);}';
  for (const [kind, source] of [
    [gl.VERTEX_SHADER, corners],
    [gl.FRAGMENT_SHADER, String(code)],
  ] as const) {
    const shader = gl.createShader(kind)!;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(shader) ?? 'No shader');
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.viewport(0, 0, canvas.width, canvas.height);
  gl.uniform2f(gl.getUniformLocation(program, 'size'), canvas.width, canvas.height);
  gl.uniform1i(gl.getUniformLocation(program, 'samples'), Number(samples));
  gl.uniform1i(gl.getUniformLocation(program, 'variant'), Number(variant));
  gl.enable(gl.SCISSOR_TEST);
  // A picture of 600 by 750 takes 7 by 9 tiles, so 63 draws; tiles at the far edges reach past the
  // canvas, where nothing is drawn.
  const tile = 90;
  for (let y = 0; y < canvas.height; y += tile)
    for (let x = 0; x < canvas.width; x += tile) {
      gl.scissor(x, y, tile, tile);
      gl.drawArrays(gl.TRIANGLES, 0, 3);
      gl.finish();
      await new Promise((resolve) => setTimeout(resolve));
    }
  // Few rays leave grain: each pixel becomes the mean of those neighbours that look like it.
  const flat = new OffscreenCanvas(canvas.width, canvas.height).getContext('2d')!;
  flat.drawImage(canvas, 0, 0);
  const source = flat.getImageData(0, 0, canvas.width, canvas.height);
  const result = flat.createImageData(source);
  for (let y = 0; y < canvas.height; y++)
    for (let x = 0; x < canvas.width; x++) {
      const here = 4 * (y * canvas.width + x);
      const sum = [0, 0, 0];
      let weights = 0;
      for (let v = Math.max(0, y - 2); v <= Math.min(canvas.height - 1, y + 2); v++)
        for (let u = Math.max(0, x - 2); u <= Math.min(canvas.width - 1, x + 2); u++) {
          const there = 4 * (v * canvas.width + u);
          let difference = 0;
          for (let part = 0; part < 3; part++) difference += (source.data[here + part]! - source.data[there + part]!) ** 2;
          // A neighbour of equal colour weighs 1; one that differs by 30 in each channel weighs
          // exp(-2700 / 1800), about 0.22, so grain evens out while edges stay. The pixel itself
          // is in the sum, which keeps `weights` at 1 or more for the division below.
          const weight = Math.exp(-difference / 1800);
          weights += weight;
          for (let part = 0; part < 3; part++) sum[part]! += weight * source.data[there + part]!;
        }
      for (let part = 0; part < 3; part++) result.data[here + part] = sum[part]! / weights;
      result.data[here + 3] = 255;
    }
  flat.putImageData(result, 0, 0);
  const file = await (flat.canvas as OffscreenCanvas).convertToBlob({ type: 'image/jpeg', quality: 0.84 });
  const bytes = new Uint8Array(await file.arrayBuffer());
  return btoa(bytes.reduce((text, byte) => text + String.fromCharCode(byte), ''));
}

/** `wanted` limits it to pictures whose path holds that text. */
export async function takePhotos(browser: Browser, media: string, wanted = '', samples = 14): Promise<void> {
  const light = readFileSync(join(folder, 'light.glsl'), 'utf8');
  for (const file of readdirSync(folder).filter((name) => name !== 'light.glsl')) {
    const { code, pictures } = readScene(file);
    for (const { path, ...picture } of pictures.filter((each) => each.path.includes(wanted))) {
      const page = await browser.newPage();
      // The light code has to come first and begin with the #version line: GLSL takes that line
      // only at the very start, and it must match the one of the vertex shader.
      const content = await page.evaluate(render, { ...picture, code: light + code, samples });
      const target = join(media, `${path}.jpg`);
      mkdirSync(dirname(target), { recursive: true });
      writeFileSync(target, Buffer.from(content, 'base64'));
      await page.close();
    }
  }
}
