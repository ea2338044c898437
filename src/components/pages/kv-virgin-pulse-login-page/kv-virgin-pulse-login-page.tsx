import { Component, h } from '@stencil/core';

/** Where members of Virgin Pulse sign in. */
@Component({ tag: 'kv-virgin-pulse-login-page' })
export class KvVirginPulseLoginPage {
  render() {
    return <kv-partner-sign-in partner="virgin-pulse" />;
  }
}
