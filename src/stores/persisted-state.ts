import { Capacitor } from '@capacitor/core';
import { getHealthIntegrationName } from '../global/cloud/device-services';
import { deepEqual, isRecord } from '../global/utils/records';
import { initialHealthState } from '../reducers/health';
import { initialLocalSettingsState } from '../reducers/local-settings';
import { initialNotificationsState } from '../reducers/notifications';
import { initialPlansState } from '../reducers/plans';
import type { RootState } from '../reducers/root-state';
import { initialSubscriptionState } from '../reducers/subscription';
import { initialUserState } from '../reducers/user';
import { addHealthIntegration } from './health-integrations';
import { getPreference, setPreference } from './preferences';

const STATE_KEY = 'kv:state';

/** The slices that outlive a restart, in the order in which they are written. */
const PERSISTED_SLICES = ['health', 'localSettings', 'notifications', 'plans', 'subscription', 'user'] as const;

const INITIAL_SLICES = {
  health: initialHealthState,
  localSettings: initialLocalSettingsState,
  notifications: initialNotificationsState,
  plans: initialPlansState,
  subscription: initialSubscriptionState,
  user: initialUserState,
};

/** What was true of the last run says nothing of this one: work that was under way then will never report its end. */
const FLAGS_OF_ONE_RUN = {
  user: { userLoaded: false, userJustSignedUp: false, userProfilePhotoUploading: false, userStatsUpdating: false },
  subscription: { isJustPaid: false },
};

/** What the device stores of the state; what old versions stored may lack slices and fields. */
export type StoredState = Partial<Pick<RootState, (typeof PERSISTED_SLICES)[number]>>;

/** The state of the last run, or undefined when there is none that can be read. */
export async function loadAppState(): Promise<StoredState | undefined> {
  try {
    const stored = await readState();
    return stored === undefined ? undefined : migrateStoredState(stored);
  } catch (error) {
    console.error('error loading stored state', error);
    return undefined;
  }
}

async function readState(): Promise<StoredState | undefined> {
  const text = await getPreference(STATE_KEY);
  return text === undefined ? undefined : JSON.parse(text);
}

/** Brings what an earlier version stored up to date, in place. */
export function migrateStoredState(stored: StoredState): StoredState {
  if (!isRecord(stored)) throw new Error('The stored state is no record');
  // A damaged slice begins anew, and the others are kept. One that we don't store would be taken as it is.
  for (const slice of Object.keys(stored) as (keyof StoredState)[]) {
    if (!PERSISTED_SLICES.includes(slice) || !isRecord(stored[slice])) delete stored[slice];
  }

  const { localSettings, health, user, subscription } = stored;
  if (localSettings) {
    localSettings.myKavora ||= 'calendar';
    localSettings.musicVolume ||= 40;
  }

  // The health flags have moved to a store of their own.
  const integration = Capacitor.isNativePlatform() && getHealthIntegrationName();
  if (health?.healthWriteEnabled && integration) {
    addHealthIntegration('writeEnabledIntegrations', integration);
    health.healthWriteEnabled = false;
  }
  if (health?.healthReadEnabled && integration) {
    addHealthIntegration('readEnabledIntegrations', integration);
    health.healthReadEnabled = false;
  }

  if (user) Object.assign(user, FLAGS_OF_ONE_RUN.user);
  if (subscription) Object.assign(subscription, FLAGS_OF_ONE_RUN.subscription);
  for (const slice of PERSISTED_SLICES) if (stored[slice]) fillIn(stored[slice], INITIAL_SLICES[slice]());
  return stored;
}

/** Screens count on every field of a slice, and on its records and lists being such. */
function fillIn(slice: object, initial: object) {
  for (const [field, initialValue] of Object.entries(initial)) {
    const value: unknown = Reflect.get(slice, field);
    const isDamaged = Array.isArray(initialValue) ? !Array.isArray(value) : isRecord(initialValue) && !isRecord(value);
    if (value === undefined || isDamaged) Reflect.set(slice, field, initialValue);
  }
}

/** The slices as this tab has last written them. */
let lastSaved: StoredState = {};
let saving: Promise<unknown> = Promise.resolve();

/** Writes what has changed of the slices that outlive a restart; returns the pending write. */
export function saveAppState(state: RootState): Promise<void> | undefined {
  if (PERSISTED_SLICES.every((slice) => state[slice] === lastSaved[slice])) return undefined;
  const changes = PERSISTED_SLICES.map((slice) => [slice, changedFields(state[slice], lastSaved[slice])] as const);
  lastSaved = Object.fromEntries(PERSISTED_SLICES.map((slice) => [slice, state[slice]]));
  // Every change of page makes a new subscription record, mostly with the same values.
  if (!changes.some(([, fields]) => fields.length)) return undefined;
  return inTurn(async () => {
    // Another tab may have changed the rest.
    const stored = await readState().catch(() => undefined);
    const merged = changes.map(([slice, fields]) => [slice, { ...stored?.[slice], ...Object.fromEntries(fields) }]);
    await setPreference(STATE_KEY, JSON.stringify(Object.fromEntries(merged)));
  });
}

const changedFields = (slice: object, before: object = {}) =>
  Object.entries(slice).filter(([field, value]) => !deepEqual(value, Reflect.get(before, field)));

/** The start of the next run after a sign-out: of all slices, only the device's own settings. */
export const saveDeviceSettings = ({ localSettings }: Pick<RootState, 'localSettings'>): Promise<void> =>
  inTurn(() => setPreference(STATE_KEY, JSON.stringify({ localSettings })));

function inTurn(write: () => Promise<void>): Promise<void> {
  const writing = saving.then(write).catch((error) => {
    console.error('error saving state', error);
    // The next action tries again.
    lastSaved = {};
  });
  saving = writing;
  return writing;
}
