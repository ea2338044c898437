// Lets the application start offline, and tells it when a newer version is there.
if ('serviceWorker' in navigator && location.protocol !== 'file:') {
  window.addEventListener('load', async () => {
    try {
      const registration = await navigator.serviceWorker.register('/sw.js');
      // A browser that blocks workers says so by silence.
      if (!registration) return;
      const followInstallation = () => {
        const worker = registration.installing;
        worker?.addEventListener('statechange', () => {
          if (worker.state === 'installed') window.dispatchEvent(new Event('swUpdate'));
        });
      };
      // The browser looks for a new version by itself when a page opens, and may have found it already.
      followInstallation();
      registration.addEventListener('updatefound', followInstallation);
    } catch (error) {
      console.error('service worker error', error);
    }
  });
}
