import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import WebSocket from 'ws';
import { sleep } from '../../src/global/utils/sleep';
import { markWhenShown } from './first-frame';

const ARGUMENTS = [
  ...['--headless', '--no-sandbox', '--mute-audio', '--hide-scrollbars', '--window-size=390,844'],
  ...['--no-first-run', '--disable-background-networking', '--disable-component-update', '--remote-debugging-port=0'],
];

/** While a browser starts, it keeps the processor busy by itself. */
const SETTLING_MS = 500;

export interface Start {
  /** The folder of a browser's profile that has been there before. */
  profile: string;
  address: string;
  /** Selects what has to be seen. */
  selector: string;
  /** How many times slower than this machine. */
  slowness?: number;
  /** Milliseconds for which the browser stays open afterwards. */
  settlesFor?: number;
}

/**
 * The milliseconds from opening an address to its screen in a new browser process. Without the journeys' library, which
 * asks the browser to report so much that the application takes a quarter longer.
 */
export async function timeInNewBrowser({
  profile,
  address,
  selector,
  slowness = 1,
  settlesFor = 0,
}: Start): Promise<number> {
  const portFile = join(profile, 'DevToolsActivePort');
  await rm(portFile, { force: true });
  const browser = spawn(process.env.CHROMIUM!, [...ARGUMENTS, `--user-data-dir=${profile}`, 'about:blank'], {
    stdio: 'ignore',
  });
  const ended = once(browser, 'exit');
  const send = await connect(portFile);
  try {
    const { targetInfos } = await send('Target.getTargets');
    const { targetId } = targetInfos.find(({ type }) => type === 'page')!;
    const { sessionId } = await send('Target.attachToTarget', { targetId, flatten: true });
    const page = (method: string, params?: object) => send(method, params, sessionId);
    await page('Page.enable');
    // Some loaders wrap functions with a name into a call of this.
    const source = `globalThis.__name = (named) => named; (${markWhenShown})(${JSON.stringify(selector)})`;
    await page('Page.addScriptToEvaluateOnNewDocument', { source });
    await page('Emulation.setCPUThrottlingRate', { rate: slowness });
    await sleep(SETTLING_MS);
    await page('Page.navigate', { url: address });
    const expression = "performance.getEntriesByName('shown')[0]?.startTime";
    for (let looks = 0; looks < 150; looks++) {
      // Seldom enough to be no burden.
      await sleep(400);
      const { result } = await page('Runtime.evaluate', { expression });
      if (!result.value) continue;
      await sleep(settlesFor);
      return result.value;
    }
    throw new Error(`${address} never showed ${selector}`);
  } finally {
    // What it writes last is the compiled code, for the next start.
    await send('Browser.close');
    await ended;
  }
}

/** What is read here of the browser's answers; each command has its own part. */
interface Answer {
  targetInfos: { type: string; targetId: string }[];
  sessionId: string;
  result: { value?: number };
}

/** Resolves to what sends the browser a command of its protocol, to one of its pages if a session is given. */
async function connect(portFile: string) {
  let address: string[] = [];
  while (address.length < 2) {
    await sleep(50);
    address = (await readFile(portFile, 'utf8').catch(() => '')).split('\n');
  }
  const socket = new WebSocket(`ws://127.0.0.1:${address.join('')}`);
  await once(socket, 'open');
  const answers = new Map<number, (result: Answer) => void>();
  socket.on('message', (message) => {
    const { id, result } = JSON.parse(String(message));
    answers.get(id)?.(result);
  });
  return (method: string, params: object = {}, sessionId?: string): Promise<Answer> =>
    new Promise((resolve) => {
      const id = answers.size + 1;
      answers.set(id, resolve);
      socket.send(JSON.stringify({ id, method, params, sessionId }));
    });
}
