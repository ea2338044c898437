// A development build keeps nothing for offline use. This worker takes the place of one that a production build left in
// the browser, which would go on showing that build, and then leaves too.
self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => {
  const leave = async () => {
    for (const name of await caches.keys()) await caches.delete(name);
    await self.registration.unregister();
  };
  event.waitUntil(leave());
});
