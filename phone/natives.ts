import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The native modules of the installed packages and the app's own, read from their sources: what a phone of that system offers to the app. */

export type System = 'android' | 'ios';

export interface Method {
  /** It answers later. */
  promise: boolean;
  /** How many arguments it takes, where the phone insists on their number. */
  count?: number;
  /** It is no method but a class of native objects. */
  made: boolean;
}

export type Natives = Map<string, Map<string, Method>>;

const packages = join(__dirname, '..', 'node_modules');
const ownModules = join(__dirname, '..', 'modules');
const places = {
  android: { native: ['android'], sources: /^(?!build\/).*\.(kt|java)$/, others: 'IOS' },
  ios: { native: ['ios', 'apple'], sources: /\.(swift|mm?)$/, others: 'Android' },
};

const known = new Map<System, Natives>();

/** Reads them once for all tests that run in this process. */
export function nativesOf(system: System): Natives {
  const natives = known.get(system) ?? readNatives(system);
  known.set(system, natives);
  return natives;
}

function readNatives(system: System): Natives {
  const { native, sources, others } = places[system];
  const found: Natives = new Map();
  const read = (folder: string, wanted: (file: string) => boolean) => {
    if (!existsSync(folder)) return;
    for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(wanted)) {
      const source = readFileSync(join(folder, file), 'utf8');
      const module = moduleIn(source);
      if (module) found.set(module, new Map([...(found.get(module) ?? []), ...methodsIn(source)]));
    }
  };
  const names = readdirSync(packages).flatMap((name) =>
    name.startsWith('@') ? readdirSync(join(packages, name)).map((part) => join(name, part)) : name,
  );
  for (const name of names) {
    const folder = join(packages, name);
    const description = join(folder, 'package.json');
    if (!existsSync(description)) continue;
    const { codegenConfig } = JSON.parse(readFileSync(description, 'utf8')) as { codegenConfig?: { jsSrcsDir?: string } };
    // React Native generates the native side of a module from an interface in such a file.
    const isInterface = (file: string) => /Native\w+(?<!\.d)\.[jt]s$/.test(file) && !file.includes(`${others}.`);
    if (codegenConfig) read(join(folder, codegenConfig.jsSrcsDir ?? 'src/private'), isInterface);
    if (name !== 'react-native') for (const part of native) read(join(folder, part), (file) => sources.test(file));
  }
  for (const name of readdirSync(ownModules))
    for (const part of native) read(join(ownModules, name, part), (file) => sources.test(file));
  return found;
}

/** The name under which a source offers a module to the app. */
function moduleIn(source: string): string | undefined {
  const objective = /RCT_EXPORT_MODULE\((\w*)\)/.exec(source);
  if (objective) return objective[1] || /@implementation (\w+)/.exec(source)?.[1];
  const name = /TurboModuleRegistry\s*\.get\w*<\w+>\(\s*(['"]\w+)|^\s*Name\(("?\w+)"?\)|getName\(\) \{\s*return ("?\w+)"?;/m.exec(
    source,
  );
  const [, found = ''] = name?.filter(Boolean) ?? [];
  // It may stand in a constant.
  return /^['"]/.test(found) ? found.slice(1) : found && new RegExp(`${found} = "(\\w+)"`).exec(source)?.[1];
}

/** How each kind of source writes a method down. */
const forms = {
  // AsyncFunction("getBatteryLevelAsync") { … and Class("FileSystemFile", …
  expo: /\b(?:(?:Static)?(?:Async)?Function(?:<[^(]*>)?\(\s*"|(?<made>Class)\("?)(?<name>\w+)/g,
  // @ReactMethod public void endCall(String uuid) {
  java: /@ReactMethod(?:\([^)]*\))?\s+public \w+ (?<name>\w+)\((?<list>[^)]*)\)/g,
  // RCT_EXPORT_METHOD(endCall:(NSString *)uuidString)
  objective: /RCT_\w+_METHOD\(\s*(?<name>\w+)[^{]*/g,
  // A member of the interface, which may go over several lines: getToken(appName: string): Promise<string>;
  member: /^( {2,4})\+?(?:readonly )?(?<name>\w+)\??[:(].*(?:\n\1[ })|>].*)*/gm,
};

function methodsIn(source: string): [string, Method][] {
  const [members = ''] = /interface Spec [^]*?^ {0,2}\}$/m.exec(source) ?? [];
  const all = [forms.expo, forms.java, forms.objective].flatMap((form) => [...source.matchAll(form)]);
  return [...all, ...members.matchAll(forms.member)].map(({ 0: text, groups: { name = '', list, made } = {} }) => {
    const values = list?.split(',').filter((each) => each.trim() && !/\bPromise\b/.test(each));
    return [name, { promise: /^(Static)?Async|Promise(<| \w|Resolve)/.test(text), count: values?.length, made: !!made }];
  });
}
