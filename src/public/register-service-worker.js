// Lets the application start offline, and tells it when a newer version is there.
if ('serviceWorker' in navigator && location.protocol !== 'file:') {
  window.addEventListener('load', async () => {
    try {
      const registration = await navigator.serviceWorker.register('/sw.js');
      registration.addEventListener('updatefound', () => {
        const worker = registration.installing;
        worker?.addEventListener('statechange', () => {
          if (worker.state === 'installed') window.dispatchEvent(new Event('swUpdate'));
        });
      });
    } catch (error) {
      console.error('service worker error', error);
    }
  });
}
