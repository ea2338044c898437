import { Component, h } from '@stencil/core';

@Component({ tag: 'kv-app' })
export class KvApp {
  render() {
    return (
      <ion-app>
        <ion-button>Hello</ion-button>
        <ion-icon name="star"></ion-icon>
      </ion-app>
    );
  }
}
