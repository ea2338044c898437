import { afterAll, afterEach } from 'vitest';
import { closeBrowser, closePages } from './browser';

// Tests that run side by side share the browser: their pages go with it.
afterEach(({ task }) => (task.concurrent ? undefined : closePages()));
afterAll(closeBrowser);
