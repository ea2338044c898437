/*
 * Puts a query into the page's address and checks that `getQueryParam` returns each value raw or
 * decoded.
 */
import { afterEach, describe, expect, it } from '@stencil/vitest';
import { getQueryParam } from './address';

describe('the address', () => {
  const address = location.href;
  afterEach(() => history.replaceState(null, '', address));

  it.each([
    ['code', false, 'a%2Fb=='],
    ['code', true, 'a/b=='],
    ['list[0]', false, '1'],
    ['broken', true, '100% %FF'],
    ['ode', false, ''],
  ] as const)('has the parameter %s (decoded: %s)', (name, decode, expected) => {
    // The hash repeats `code` to show that only the query counts, and `ode` must not match the end
    // of `code`.
    history.replaceState(null, '', '?code=a%2Fb==&list[0]=1&broken=100%%20%FF#code=hash');
    expect(getQueryParam(name, decode)).toBe(expected);
  });
});
