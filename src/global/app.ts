import { setupConfig } from '@ionic/core';
import { initFirebase } from './cloud/firebase';
import { defineRouteElement } from './routing/route-element';
import { ignoreStraySecondTaps } from './ui/double-tap';
import { addMissingMethods } from './ui/missing-methods';

// Stands before the UI kit's own start reads it. Our pages word their back buttons and handle the phone's.
setupConfig({ backButtonText: '', hardwareBackButton: false });

/** Runs before any component is loaded. */
export default async function runGlobalScripts() {
  addMissingMethods();
  initFirebase();
  ignoreStraySecondTaps();
  defineRouteElement();
}
