/*
 * Sets Vitest up for the measures: they run in Node, one file after another, with the end-to-end
 * tests' cloud and clean-up and a reporter for the figures.
 */
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['measure/*.measure.ts'],
    environment: 'node',
    globalSetup: 'e2e/support/start-cloud.ts',
    setupFiles: 'e2e/support/clean-up.ts',
    // Each has the machine to itself.
    fileParallelism: false,
    reporters: ['default', './measure/support/figure-table.ts'],
    silent: 'passed-only',
    expect: { poll: { timeout: 30_000 } },
    testTimeout: 300_000,
    hookTimeout: 120_000,
  },
});
