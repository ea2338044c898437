import type { CloudFunction } from './cloud-function';

const UNITS = ['Why we warm up', 'Strength without weights', 'Heart and lungs', 'Balance and calm'];

/** In place of the web site that the portal shows to schools in a frame. */
export const sampleCurriculum: CloudFunction = async () => ({
  headers: { 'Content-Type': 'text/html; charset=utf-8' },
  body: `<!doctype html><html lang="en"><meta name="color-scheme" content="light dark"><title>Curriculum</title>
    <body style="margin: 2rem; font: 1rem/2 system-ui"><main>
      <h1 style="line-height: 1.2">Sample curriculum</h1><ol>${UNITS.map((unit) => `<li>${unit}</li>`).join('')}</ol>
    </main></body></html>`,
});
