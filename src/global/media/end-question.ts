import { alertController } from '@ionic/core';
import { translate } from '../translations/translate';

interface Question {
  header: string;
  message: string;
  /** The button that ends. */
  confirm: string;
}

/** Asks a player's "End?", one at a time, and takes the question back when the player has ended by itself. */
export class EndQuestion {
  private alert?: Promise<HTMLIonAlertElement>;

  /** Resolves to whether the member wants to end. */
  async ask({ header, message, confirm }: Question): Promise<boolean> {
    if (this.alert) return false;
    this.alert = alertController.create({
      header,
      message,
      buttons: [
        { text: translate('CANCEL'), role: 'cancel' },
        { text: confirm, role: 'confirm' },
      ],
    });
    const alert = await this.alert;
    const [{ role }] = await Promise.all([alert.onWillDismiss(), alert.present()]);
    this.alert = undefined;
    return role === 'confirm';
  }

  async withdraw(): Promise<void> {
    await (await this.alert)?.dismiss();
  }
}
