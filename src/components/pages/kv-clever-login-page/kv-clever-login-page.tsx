import { Component, h } from '@stencil/core';

/** Where members of Clever sign in. */
@Component({ tag: 'kv-clever-login-page' })
export class KvCleverLoginPage {
  render() {
    return <kv-partner-sign-in partner="clever" />;
  }
}
