/** Whether the page runs inside another page, where no cloud service is started. */
export function isInIframe(): boolean {
  if (typeof window === 'undefined') return false;
  const framed = window.location !== window.parent.location;
  console.debug(framed ? 'inside iframe' : 'not in iframe');
  return framed;
}
