import { Component, h } from '@stencil/core';

/** Where members of Personify Health sign in. */
@Component({ tag: 'kv-personify-login-page' })
export class KvPersonifyLoginPage {
  render() {
    return <kv-partner-sign-in partner="personify" />;
  }
}
