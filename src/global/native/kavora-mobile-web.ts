import { WebPlugin } from '@capacitor/core';

/** What the browser can do of the native plugin. */
export class KavoraMobileWeb extends WebPlugin {}
