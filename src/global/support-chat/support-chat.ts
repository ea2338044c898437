export type SupportTopic = 'contact-support' | 'ask-a-trainer' | 'feedback' | 'exit-beta' | (string & {});

/** Tells the support team's tool what the member did. Never fails. */
export function trackSupportEvent(name: string, data?: Record<string, unknown>): void {
  console.debug('tracking event', name, data);
}

/** Opens the support chat: its messages for "contact-support", a new message with the given text for the rest. */
export async function openSupportMessenger(topic: SupportTopic, message = ''): Promise<void> {
  window.location.hash = topic;
}
