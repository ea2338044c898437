/*
 * Shows fixed advice on naming a text key: three rules and a table drawn from a constant. It has
 * no props and no state, and the admin page of the UI texts presents it in a popover.
 */
import { Component, Host, h } from '@stencil/core';

/**
 * Each pair becomes one table row, in the order written here, so NECK_AND_BACK comes first.
 */
const EXAMPLES = { NECK_AND_BACK: 'Neck & Back', MINDFUL_PAIN_MANAGEMENT: 'Pain management through mindfulness' };

/** How to name a new text key. It is advice, which nothing checks. */
@Component({ tag: 'kv-translation-key-help', styleUrl: 'kv-translation-key-help.css' })
export class KvTranslationKeyHelp {
  render() {
    return (
      <Host>
        <h3>TRANSLATION_KEYS</h3>
        <ul>
          <li>all uppercase with underscores</li>
          <li>no special characters (e.g. & % $)</li>
          <li>can be simplified - they do not need to be an exact word for word of the english translation</li>
        </ul>
        <p>Examples:</p>
        <table>
          <tr>
            <th>KEY</th>
            <th>English</th>
          </tr>
          {Object.entries(EXAMPLES).map(([key, english]) => (
            <tr>
              <td>{key}</td>
              <td>{english}</td>
            </tr>
          ))}
        </table>
      </Host>
    );
  }
}
