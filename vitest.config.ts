import { availableParallelism } from 'node:os';
import { stencilVitestPlugin } from '@stencil/vitest/plugin';
import { playwright } from '@vitest/browser-playwright';
import { AutomockedModule } from '@vitest/mocker';
import { ServerMockResolver } from '@vitest/mocker/node';
import { defineConfig } from 'vitest/config';

// Vitest 4 takes `vi.mock(path)` in a browser for a spy, which goes on to call the real function.
Object.assign(AutomockedModule, {
  fromJSON: ({ raw, id, url }: AutomockedModule) => new AutomockedModule(raw, id, url),
});

// Vitest looks for a test's file by its address, in which a space is `%20`: in such a folder it would mock nothing.
const { resolveMock, resolveId } = ServerMockResolver.prototype;
ServerMockResolver.prototype.resolveMock = function (id, importer, options) {
  return resolveMock.call(this, id, decodeURI(importer), options);
};
ServerMockResolver.prototype.resolveId = function (id, importer) {
  return resolveId.call(this, id, importer && decodeURI(importer));
};

export default defineConfig({
  test: {
    // The application talks on the console; that helps only where a test has failed.
    silent: 'passed-only',
    // The test runner counts it as an error when a word on the console comes as the worker of a passed file closes.
    onUnhandledError: ({ message }) => message !== '[vitest-worker]: Closing rpc while "onUserConsoleLog" was pending',
    // One kind after the other (`groupOrder`): side by side they starve each other and take longer in all.
    projects: [
      {
        test: {
          name: 'rules',
          include: ['{src,local-cloud,scripts}/**/*.spec.ts'],
          environment: 'node',
          testTimeout: 30_000,
          sequence: { groupOrder: 1 },
        },
      },
      {
        plugins: [stencilVitestPlugin({ css: true })],
        // Only compiled components import it. Found in the middle of a first run, it would reload the tests.
        optimizeDeps: { include: ['@stencil/core/internal/client'] },
        test: {
          name: 'components',
          include: ['src/**/*.test.tsx'],
          testTimeout: 60_000,
          sequence: { groupOrder: 2 },
          expect: { poll: { timeout: 10_000 } },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' } }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.e2e.ts'],
          environment: 'node',
          globalSetup: 'e2e/support/start-cloud.ts',
          setupFiles: 'e2e/support/clean-up.ts',
          // Limits for what hangs, not for what is slow: a service worker alone fetches a thousand files, one by one.
          expect: { poll: { timeout: 60_000 } },
          testTimeout: 300_000,
          hookTimeout: 120_000,
          // Chromium itself crashes now and then. Whatever else fails has failed.
          retry: { count: 1, condition: /^The browser itself has crashed/ },
          sequence: { groupOrder: 3 },
          // A journey keeps some two cores busy, with its browser and its share of the cloud.
          maxWorkers: Math.max(1, Math.min(4, Math.floor(availableParallelism() / 2))),
        },
      },
    ],
  },
});
