import { Capacitor, registerPlugin } from '@capacitor/core';
import { trackEvent } from '../analytics/analytics';

/** The support chat of the phone app. */
interface SupportChatPlugin {
  logEvent(event: { name: string; data?: Record<string, unknown> }): Promise<void>;
  displayMessenger(): Promise<void>;
  displayMessageComposer(options: { message: string }): Promise<void>;
}

const SupportChat = registerPlugin<SupportChatPlugin>('Intercom');

declare global {
  interface Window {
    /** The support chat's widget on the web, once it is loaded. */
    Intercom?: (command: string, ...values: unknown[]) => void;
  }
}

/** Why somebody writes to us. It also stands in the page's address while the chat is open. */
export type SupportTopic = 'contact-support' | 'ask-a-trainer' | 'feedback' | 'exit-beta' | (string & {});

/** Tells the support team's tool what the member did. Never fails. */
export function trackSupportEvent(name: string, data?: Record<string, unknown>): void {
  console.debug('tracking event', name, data ?? '');
  if (Capacitor.isNativePlatform()) {
    SupportChat.logEvent({ name, data }).catch((error) => console.debug('support chat did not take', name, error));
  } else {
    window.Intercom?.('trackEvent', name, data);
  }
}

/** Opens the support chat: its messages for "contact-support", a new message with the given text for the rest. */
export async function openSupportMessenger(topic: SupportTopic, message = ''): Promise<void> {
  window.location.hash = topic;
  const showsMessages = topic === 'contact-support';
  if (Capacitor.isNativePlatform()) {
    await (showsMessages ? SupportChat.displayMessenger() : SupportChat.displayMessageComposer({ message }));
  } else if (showsMessages) {
    window.Intercom?.('showMessages');
  } else {
    window.Intercom?.('showNewMessage', message);
  }
  trackSupportEvent('contacted_support');
  trackEvent('contacted_support');
}
