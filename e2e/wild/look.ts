import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { SourceMapConsumer, type RawSourceMap } from 'source-map-js';

/** What the fuzzer and the random user share: they look at the page, press what is on it and say where an exception arose. */

export interface Control {
  index: number;
  name: string;
  /** Rows of one list have the same. */
  shape: string;
  isField: boolean;
}

export interface View {
  route: string;
  /** The names of the dialogs and sheets over it, and what an alert says. */
  over: string;
  header: string;
  waits: boolean;
  isBlank: boolean;
  texts: string[];
  /** Texts that no user should read. */
  wrong: string[];
  controls: Control[];
}

/** Runs in the page. */
export function look(): View {
  const reached = (element: Element) =>
    !element.closest('[aria-hidden=true], [inert]') && element.checkVisibility({ visibilityProperty: true });
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)].filter(reached);
  const texts = all('div[dir=auto], input, textarea').map((each) => (each as HTMLInputElement).value ?? each.innerText);
  const dialogs = all('[role=dialog], [role=alertdialog]');
  const pressable =
    'button, a, input, textarea, [role=button], [role=radio], [role=tab], [role=switch], [role=checkbox], [role=link]';
  const found = all(pressable);
  window.found = found;
  return {
    route: window.phone?.routeInFront() ?? '',
    over: dialogs.map((each) => (each.role === 'alertdialog' ? each.innerText : each.ariaLabel)).join(' / '),
    header: all('[role=heading], h1')
      .map(({ innerText }) => innerText)
      .join(' / '),
    waits: all('[data-testid=loading], [role=progressbar]').length > 0,
    isBlank: !found.length && !texts.join('').trim(),
    texts,
    wrong: [
      ...new Set(
        [...texts, ...all('[aria-label]').map((each) => each.ariaLabel ?? '')].filter((text) =>
          /\b(null|undefined|NaN)\b|\[object |Invalid date/i.test(text),
        ),
      ),
    ],
    controls: found
      .map((each, index) => ({
        index,
        name: each.ariaLabel ?? (each.innerText || each.getAttribute('placeholder') || ''),
        shape: each.className,
        isField: each.matches('input, textarea'),
        dead: each.matches('[aria-disabled=true], :disabled') || (dialogs.length > 0 && !dialogs.at(-1)!.contains(each)),
      }))
      .filter(({ dead }) => !dead),
  };
}

/** Scrolls there. Where a finger would land on it; nothing when something covers it. */
export function aim(index: number): [number, number] | undefined {
  const control = window.found[index];
  control?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  const box = control?.getBoundingClientRect();
  if (!control || !box) return undefined;
  const point: [number, number] = [box.x + box.width / 2, box.y + box.height / 2];
  const top = document.elementFromPoint(...point);
  return top && (control.contains(top) || top.contains(control)) ? point : undefined;
}

/** For `page.addInitScript`: the dialler, a chat or a web page would take the browser away from the app for good. */
export function stayInside(): void {
  window.navigation.addEventListener('navigate', (event) => {
    if (!/^(about|http:\/\/localhost)/.test(event.destination.url)) event.preventDefault();
  });
  window.open = () => null;
}

declare global {
  interface Window {
    found: HTMLElement[];
  }
}

const folder = join(__dirname, '../..', process.env.APP_PAGE ?? 'dist', '_expo/static/js/web');
const maps = new Map<string, SourceMapConsumer | undefined>();

/** The places in src/ that an exception went through, of a page that was exported with `--source-maps`. */
export function placesOf({ stack = '' }: Error): string {
  const places = [...stack.matchAll(/([\w-]+\.js):(\d+):(\d+)/g)].map(([, name, line, column]) => {
    if (!maps.has(name!)) {
      const file = existsSync(folder) && readdirSync(folder).find((each) => each === `${name}.map`);
      maps.set(
        name!,
        file ? new SourceMapConsumer(JSON.parse(readFileSync(join(folder, file), 'utf8')) as RawSourceMap) : undefined,
      );
    }
    const place = maps.get(name!)?.originalPositionFor({ line: Number(line), column: Number(column) - 1 });
    return place?.source ? `${place.source.replace(/^\//, '')}:${place.line}` : '';
  });
  const own = places.filter((place) => place.startsWith('src/'));
  return own.slice(0, 3).join(' < ') || places.filter(Boolean).slice(0, 2).join(' < ') || stack.split('\n')[1]?.trim() || '';
}
