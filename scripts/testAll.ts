import { spawn } from 'node:child_process';
import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { findBrowser } from './browser';

/**
 * Runs everything that can fail: `npm run test:all`. Steps that don't disturb each other run side by
 * side; the browser tests have the machine to themselves. The last line counts the tests.
 */

const root = join(__dirname, '..');
const scratch = mkdtempSync(join(tmpdir(), 'owner-app-'));
const cores = availableParallelism();
const page = 'dist-test';
/** The phones' own app. */
const bundles = join(scratch, 'bundles');
const reports = { unit: join(scratch, 'unit.json'), phone: join(scratch, 'phone.json'), browser: join(scratch, 'browser.json') };
const failed: string[] = [];

interface Step {
  name: string;
  command: string;
  env?: Record<string, string>;
  folder?: string;
  /** Shows the output while it comes; otherwise only a failure shows it. */
  live?: boolean;
}

function run({ name, command, env, folder = root, live }: Step): Promise<boolean> {
  const start = Date.now();
  return new Promise((resolve) => {
    const child = spawn(command, {
      cwd: folder,
      shell: true,
      stdio: ['ignore', live ? 'inherit' : 'pipe', live ? 'inherit' : 'pipe'],
      env: {
        ...process.env,
        PATH: join(root, 'node_modules', '.bin') + delimiter + String(process.env.PATH),
        CI: '1',
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        ...env,
      },
    });
    let output = '';
    const keep = (part: Buffer) => (output += part.toString());
    child.stdout?.on('data', keep);
    child.stderr?.on('data', keep);
    child.on('close', (code) => {
      const passed = code === 0;
      if (!passed) failed.push(name);
      console.log(`${passed ? 'ok    ' : 'FAILED'} ${name.padEnd(28)}${((Date.now() - start) / 1000).toFixed(1).padStart(6)} s`);
      if (!passed && output) console.log(output);
      resolve(passed);
    });
  });
}

async function inTurn(steps: Step[]): Promise<void> {
  for (const step of steps) await run(step);
}

const installers = {
  // Not every system with apt-get has the first.
  'apt-get':
    'apt-get update && for name in chromium-headless-shell chromium; do apt-get install -y --no-install-recommends $name && break; done',
  apk: 'apk add --no-cache chromium',
  dnf: 'dnf install -y chromium',
};

const isCommand = (name: string) =>
  String(process.env.PATH ?? '')
    .split(delimiter)
    .some((folder) => existsSync(join(folder, name)));

/** The browser on the machine, else the system's package. */
async function getBrowser(): Promise<boolean> {
  if (findBrowser()) return true;
  const installer = Object.entries(installers).find(([name]) => isCommand(name))?.[1];
  const asRoot = process.getuid?.() === 0 ? '' : isCommand('sudo') ? 'sudo -n ' : undefined;
  if (installer && asRoot !== undefined)
    await run({ name: 'browser', command: `${asRoot}sh -c '${installer}'`, env: { DEBIAN_FRONTEND: 'noninteractive' } });
  if (findBrowser()) return true;
  console.log('\nThe browser tests need Chromium or Chrome, and it could not be installed from here.');
  console.log('Install one, or name its program in BROWSER_PATH, and run this line again.\n');
  return false;
}

/** The native projects of one brand, generated beside a copy of what they are made from. */
function nativeProjects(brand: string): Step {
  const folder = join(scratch, brand);
  for (const part of ['app.config.ts', 'package.json', 'tsconfig.json', 'assets', 'config', 'modules', 'plugins'])
    cpSync(join(root, part), join(folder, part), { recursive: true });
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
  const command = [
    'expo prebuild --no-install',
    // The rest comes with the installation of the pods.
    'expo-modules-autolinking generate-modules-provider --platform ios --target ios/Provider.swift --packages calls',
    'node node_modules/react-native/scripts/generate-codegen-artifacts.js -p . -t ios -o ios',
    `tsx "${join(root, 'scripts/checkNative.ts')}"`,
  ].join(' && ');
  return { name: `native projects, ${brand}`, command, env: { APP_BRAND: brand }, folder };
}

/** The phones' engine takes the app as bytecode. Without optimisation it refuses the same faults, in seconds. */
function bytecode(): Step {
  const system = process.platform === 'darwin' ? 'osx-bin' : 'linux64-bin';
  const compile = `"${root}/node_modules/hermes-compiler/hermesc/${system}/hermesc" -w -O0 -emit-binary -out app.hbc`;
  return {
    name: 'bytecode',
    command: `for file in bundles/_expo/static/js/*/*.js; do ${compile} "$file" || exit 1; done`,
    folder: scratch,
  };
}

interface Count {
  passed: number;
  failed: number;
}

function read<T>(report: string, count: (content: T) => Count): Count {
  // A run that left no report didn't get through its tests.
  if (!existsSync(report)) return { passed: 0, failed: 1 };
  return count(JSON.parse(readFileSync(report, 'utf8')) as T);
}

interface UnitReport {
  numPassedTests: number;
  numFailedTests: number;
  /** Files that broke before their tests ran. */
  numRuntimeErrorTestSuites: number;
}

/** Of the browser tests, and of those on the played phones. */
interface PlaywrightReport {
  stats: { expected: number; unexpected: number; flaky: number };
  /** What broke outside any test. */
  errors: unknown[];
}

async function testAll(): Promise<void> {
  const browser = await getBrowser();
  const webBundle = run({ name: 'web bundle', command: 'npm run build:web', env: { APP_PAGE: page } });
  const testPhones = async () => {
    await webBundle;
    await inTurn([
      { name: 'Android and iOS bundles', command: 'npm run build:phone', env: { APP_BUNDLES: bundles } },
      {
        name: 'phone tests',
        command: 'playwright test -c phone --retries=1 --reporter=line,json',
        env: { APP_BUNDLES: bundles, PLAYWRIGHT_JSON_OUTPUT_FILE: reports.phone },
      },
      bytecode(),
      nativeProjects('tenvara'),
      nativeProjects('lumo'),
    ]);
  };
  const testCode = async () => {
    await inTurn([
      { name: 'types', command: 'npm run typecheck' },
      { name: 'lint', command: 'npm run lint' },
      { name: 'format', command: 'npm run format:check' },
      { name: 'unit and screen tests', command: `jest --json --outputFile="${reports.unit}"` },
    ]);
    // Whether each still runs; its times mean nothing here.
    if ((await webBundle) && browser)
      await run({ name: 'benchmarks, once', command: 'npm run bench', env: { APP_PAGE: page, BENCH_ONCE: '1' } });
  };
  await Promise.all([testPhones(), testCode()]);
  if (browser)
    await run({
      name: 'browser tests',
      command: 'playwright test -c e2e --retries=1 --reporter=line,json',
      env: {
        APP_PAGE: page,
        PLAYWRIGHT_JSON_OUTPUT_FILE: reports.browser,
        E2E_WORKERS: String(Math.max(2, Math.ceil(cores / 2))),
      },
      live: true,
    });

  const counts = [
    read<UnitReport>(reports.unit, (report) => ({
      passed: report.numPassedTests,
      failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
    })),
    ...[reports.phone, reports.browser].map((report) =>
      read<PlaywrightReport>(report, ({ stats, errors }) => ({
        passed: stats.expected + stats.flaky,
        failed: stats.unexpected + errors.length,
      })),
    ),
  ];
  rmSync(scratch, { recursive: true, force: true });
  const sum = (key: keyof Count) => counts.reduce((total, count) => total + count[key], 0);
  if (failed.length) console.log(`\nFailed: ${failed.join(', ')}`);
  if (failed.length || sum('failed')) process.exitCode = 1;
  console.log(`\nTests: ${sum('passed')} passed, ${sum('failed')} failed`);
}

void testAll();
