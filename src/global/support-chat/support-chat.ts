import { Capacitor, registerPlugin } from '@capacitor/core';
import { getPreference, setPreference } from '../../stores/preferences';
import { trackEvent } from '../analytics/analytics';
import { now } from '../clock/clock';
import { deployment } from '../deployment/deployment';
import { appVersionWithBuild, openInAppBrowser } from '../environment/environment';
import { injectScript } from '../html/inject';
import { showAddress } from '../routing/go-to';
import { sleep } from '../utils/sleep';

/** The support chat of the phone app. */
interface SupportChatPlugin {
  registerIdentifiedUser(user: { userId?: string; email?: string }): Promise<void>;
  registerUnidentifiedUser(): Promise<void>;
  updateUser(user: { customAttributes: MemberAttributes }): Promise<void>;
  logout(): Promise<void>;
  logEvent(event: { name: string; data?: Record<string, unknown> }): Promise<void>;
  displayMessenger(): Promise<void>;
  displayMessageComposer(options: { message: string }): Promise<void>;
  displayHelpCenter(): Promise<void>;
  hideInAppMessages(): Promise<void>;
  displayInAppMessages(): Promise<void>;
}

const SupportChat = registerPlugin<SupportChatPlugin>('Intercom');

const hasNativeChat = (): boolean => Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('Intercom');

declare global {
  interface Window {
    /** The support chat's widget on the web, once it is loaded. */
    Intercom?: (command: string, ...values: unknown[]) => void;
  }
}

/** What the support team sees beside a member's messages. */
interface MemberAttributes {
  js_version?: string;
  /** Seconds since the epoch. */
  last_request_at?: number;
  motivational_messages?: boolean;
  product_announcements?: boolean;
}

/** Why somebody writes to us. It also stands in the page's address while the chat is open. */
type SupportTopic = 'contact-support' | 'ask-a-trainer' | 'feedback' | 'exit-beta' | (string & {});

/** An event counts for the member's last visit once the service has taken it in. */
const TOUCH_DELAY_MS = 500;

/** Tells the chat who writes. `createdAt`: when the account was made, in seconds since the epoch. */
export async function bootSupportChat(
  { uid, email }: { uid: string | null; email: string | null },
  createdAt: number,
): Promise<void> {
  if (hasNativeChat()) return bootNativeChat(uid ?? undefined, email ?? undefined);
  const { supportChatAppId, supportChatScriptUrl } = deployment;
  if (Capacitor.isNativePlatform() || !supportChatAppId) return;
  await injectScript('intercom-script', supportChatScriptUrl);
  window.Intercom?.('boot', {
    app_id: supportChatAppId,
    email,
    created_at: createdAt,
    user_id: uid,
    js_version: appVersionWithBuild,
  });
}

async function bootNativeChat(userId?: string, email?: string) {
  try {
    if (userId || email) await SupportChat.registerIdentifiedUser({ userId, ...(email && { email }) });
    else await SupportChat.registerUnidentifiedUser();
    await SupportChat.updateUser({ customAttributes: { js_version: appVersionWithBuild } });
  } catch (error) {
    console.error('support chat without the member', error);
  }
}

/** The next one to write on this device is somebody else. */
export async function shutdownSupportChat(): Promise<void> {
  if (hasNativeChat()) await SupportChat.logout();
  else window.Intercom?.('shutdown');
}

/** Tells the support team's tool what the member did. Never fails. */
export function trackSupportEvent(name: string, data?: Record<string, unknown>): void {
  void sendEvent(name, data);
}

/** False when the chat didn't take the event. */
async function sendEvent(name: string, data?: Record<string, unknown>): Promise<boolean> {
  console.debug('tracking event', name, data ?? '');
  try {
    if (hasNativeChat()) await SupportChat.logEvent({ name, data });
    else if (window.Intercom) window.Intercom('trackEvent', name, data);
    else return false;
    return true;
  } catch (error) {
    console.debug('support chat did not take', name, error);
    return false;
  }
}

/** An event that also counts as a visit of the member. */
export async function trackSupportEventAndTouch(name: string, data?: Record<string, unknown>): Promise<void> {
  trackSupportEvent(name, data);
  await sleep(TOUCH_DELAY_MS);
  await updateMember({ last_request_at: now() / 1000 });
}

/** The once-only events that are on their way: the device doesn't know of them yet. */
const eventsUnderWay = new Set<string>();

/** An event that counts the first time on this device. */
export async function trackSupportEventOnce(name: string, data?: Record<string, unknown>): Promise<void> {
  if (eventsUnderWay.has(name)) return;
  eventsUnderWay.add(name);
  try {
    if (!(await getPreference(name)) && (await sendEvent(name, data))) await setPreference(name, 'true');
  } finally {
    eventsUnderWay.delete(name);
  }
}

/**
 * Opens the support chat: its messages for "contact-support", a new message with the given text for the rest. Where the
 * chat isn't loaded, the help site says how else to reach us.
 */
export async function openSupportMessenger(topic: SupportTopic, message = ''): Promise<void> {
  const showsMessages = topic === 'contact-support';
  if (hasNativeChat()) {
    showAddress(`#${topic}`);
    await (showsMessages ? SupportChat.displayMessenger() : SupportChat.displayMessageComposer({ message }));
  } else if (window.Intercom) {
    showAddress(`#${topic}`);
    if (showsMessages) window.Intercom('showMessages');
    else window.Intercom('showNewMessage', message);
  } else {
    await openInAppBrowser(deployment.productPages.helpSite);
  }
  trackSupportEvent('contacted_support');
  void trackEvent('contacted_support');
}

export async function openHelpCenter(): Promise<void> {
  if (hasNativeChat()) await SupportChat.displayHelpCenter();
  else await openInAppBrowser(deployment.productPages.helpSite);
  trackSupportEvent('opened_help_center');
  void trackEvent('opened_help_center');
}

/** Nothing from the support team covers a workout. On the web the messages leave the player alone. */
export async function hideInAppMessages(): Promise<void> {
  if (hasNativeChat()) await SupportChat.hideInAppMessages();
}

export async function showInAppMessages(): Promise<void> {
  if (hasNativeChat()) await SupportChat.displayInAppMessages();
}

export const setMotivationalMessagesAttribute = (motivational_messages: boolean): Promise<void> =>
  updateMember({ motivational_messages });

export const setProductAnnouncementsAttribute = (product_announcements: boolean): Promise<void> =>
  updateMember({ product_announcements });

async function updateMember(attributes: MemberAttributes): Promise<void> {
  if (hasNativeChat()) await SupportChat.updateUser({ customAttributes: attributes });
  else window.Intercom?.('update', attributes);
}
