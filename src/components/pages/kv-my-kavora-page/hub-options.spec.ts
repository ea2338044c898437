/*
 * Checks which sources a sync started from the options sheet reaches, given the member's step
 * source, enabled and available integrations and Fitbit token. The stores, toasts and sheet are
 * faked, so what remains under test is the choice of sources.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { syncIntegration } from '../../../actions/integrations';
import type { RootState } from '../../../reducers/root-state';
import { healthIntegrationsStore } from '../../../stores/health-integrations';
import { showHubOptions } from './hub-options';

// Vitest hoists these mocks above the imports, so `hub-options` gets the fakes although its import
// stands earlier.
vi.mock('../../../actions/integrations', () => ({ syncIntegration: vi.fn() }));
vi.mock('../../../stores/app-store', () => ({ appStore: { getStore: () => ({ dispatch: async () => true }) } }));
vi.mock('../../../stores/preferences', () => ({ setPreference: async () => {} }));
vi.mock('../../../global/routing/go-to', () => ({}));
vi.mock('../../../global/toast/toast', () => ({ showToast: vi.fn(), showErrorToast: vi.fn() }));
// Picks sync wherever that button is offered. Without sources there is no such button, the choice
// is undefined and nothing is synced.
vi.mock('../../../global/ui/action-sheet', () => ({
  presentActionSheet: async ({ buttons }: { buttons: { data?: string }[] }) =>
    buttons.find(({ data }) => data === 'sync')?.data,
}));

beforeEach(() => vi.clearAllMocks());

it.each([
  ['health-connect', ['apple-health', 'health-connect'], ['health-connect'], undefined, ['health-connect']],
  ['fitbit', [], [], 'token', ['fitbit']],
  ['fitbit', ['health-connect'], ['health-connect'], 'token', ['fitbit', 'health-connect']],
  ['apple-health', ['apple-health'], [], undefined, []],
  [null, [], [], 'token', []],
])(
  'with steps from %s, imports from %j and %j on the device, syncs',
  async (source, enabled, available, token, synced) => {
    healthIntegrationsStore.readEnabledIntegrations = enabled;
    healthIntegrationsStore.availableIntegrations = available;
    const member = { account: { stepSource: source }, integrations: { fitbit: { access_token: token } } };
    await showHubOptions({} as HTMLElement, member as unknown as RootState['user']);
    // Flattening joins the calls' arguments, so the order counts too: Fitbit comes before the
    // platform.
    expect(vi.mocked(syncIntegration).mock.calls.flat()).toEqual(synced);
  },
);
