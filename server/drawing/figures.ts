/*
 * Builds SVG texts from templates: each logo sets one white mark on a coloured square, and each
 * portrait stacks flat shapes in the colours of its look. Nothing is rendered or saved here; the
 * portraits are ready once the module has loaded, the logos when `logos` is called.
 */
import type { Brand } from '../frame';

/** Logos of the developments and portraits of people, as SVG. */

const marks = [
  // A lotus, a tree, two towers, the sun over a hill.
  '<path d="M50 30c9 12 9 26 0 40-9-14-9-28 0-40zM30 40c12 4 18 14 18 30-14-2-21-14-18-30zM70 40c-12 4-18 14-18 30 14-2 21-14 18-30z"/>',
  '<path d="M50 26a17 17 0 0 1 16 23 13 13 0 0 1-12 17v10h-8V66a13 13 0 0 1-12-17 17 17 0 0 1 16-23z"/>',
  '<path d="M28 74V40l18-9v43zM52 74V26l20 12v36z"/>',
  '<path d="M22 72c8-15 17-22 28-22s20 7 28 22z"/><circle cx="50" cy="35" r="9"/>',
];
/**
 * Paired with `marks` by position: the third mark of tenvara stands on '#7a5a3a'. A brand needs as
 * many colours as there are marks, or a logo gets the fill 'undefined'.
 */
const colours: Record<Brand, string[]> = {
  tenvara: ['#0d5b82', '#2f7d5c', '#7a5a3a', '#c2613a'],
  lumo: ['#00908c', '#5c8f3c', '#31557a', '#b8543f'],
};

export const logos = (brand: Brand): string[] =>
  marks.map(
    (mark, index) =>
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="1200" height="1200"><rect width="100" height="100" fill="${colours[brand][index]}"/><g fill="#fff" fill-opacity="0.95">${mark}</g></svg>`,
  );

interface Look {
  ground: string;
  skin: string;
  shirt: string;
  /** Drawn over the head: hair or a scarf. */
  hair: string;
  /**
   * Left out, it becomes an empty string, so that the word 'undefined' does not end up in the SVG.
   */
  beard?: string;
}

/**
 * The hair and beard paths are drawn to fit the template's head, an ellipse around (50, 48) with
 * radii 17 and 21; moving the head means redrawing them.
 */
const looks: Record<string, Look> = {
  owner: {
    ground: '#dcefee',
    skin: '#e2b18c',
    shirt: '#3d6f86',
    hair: '<path d="M50 16c-19 0-28 14-27 33 1 14 4 25 0 37 15 8 39 8 54 0-4-12-1-23 0-37 1-19-8-33-27-33zm0 12c11 0 17 9 16 21-1 13-8 21-16 21s-15-8-16-21c-1-12 5-21 16-21z" fill="#5c8f98" fill-rule="evenodd"/>',
  },
  resident: {
    ground: '#f3e6d6',
    skin: '#d9a47c',
    shirt: '#c2613a',
    hair: '<path d="M31 45c-3-18 7-28 20-28 14 0 22 9 18 27-2-6-5-10-9-12-8 4-18 4-24 1-3 3-4 7-5 12z" fill="#2c2320"/>',
  },
  many: {
    ground: '#e3e7ee',
    skin: '#cf9a72',
    shirt: '#31557a',
    hair: '<path d="M32 44c-3-17 6-27 18-27s21 10 18 27c-2-8-5-12-9-13-6 3-13 3-18 0-5 2-7 6-9 13z" fill="#8e8e90"/>',
    beard: '<path d="M37 56c2 12 7 17 13 17s11-5 13-17c-4 4-8 5-13 5s-9-1-13-5z" fill="#9a9a9c"/>',
  },
};

/**
 * Later shapes cover earlier ones: the hair must follow the face, and the eyes and mouth come last
 * so that neither beard nor hair hides them.
 */
export const portraits: Record<string, string> = Object.fromEntries(
  Object.entries(looks).map(([username, { ground, skin, shirt, hair, beard = '' }]) => [
    username,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="320" height="320">
      <rect width="100" height="100" fill="${ground}"/>
      <path d="M14 104c2-20 16-28 36-28s34 8 36 28z" fill="${shirt}"/>
      <path d="M42 62h16v16c-4 5-12 5-16 0z" fill="${skin}"/>
      <ellipse cx="50" cy="48" rx="17" ry="21" fill="${skin}"/>
      ${beard}${hair}
      <g fill="#3a2b25"><circle cx="43" cy="48" r="1.9"/><circle cx="57" cy="48" r="1.9"/></g>
      <path d="M43.500 58c4 3.600 9 3.600 13 0" fill="none" stroke="#a0543f" stroke-width="1.800" stroke-linecap="round"/>
    </svg>`,
  ]),
);
