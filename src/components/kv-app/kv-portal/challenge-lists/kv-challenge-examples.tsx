/*
 * Lists the example challenges for editing and lets staff drag them into a new order. A live read
 * fills `examples`, and every delivery replaces the whole list. The header button switches
 * `isReordering`, which enables the drag list; a move changes the local list first and then saves
 * the order as a list of ids. Tapping a card opens its options, and the add button starts a new
 * example in the editor.
 */
import { Component, Host, h, State } from '@stencil/core';
import { englishTitle, exampleChallengeOptions } from '../../../../global/challenges/admin-sheets';
import { editChallenge } from '../../../../global/challenges/admin-steps';
import type { StoredChallenge } from '../../../../global/challenges/challenge';
import { listenExampleChallenges, saveExampleOrder } from '../../../../global/challenges/challenge-lists';
import { getChallengeDefaults, getNewExample } from '../../../../global/challenges/new-challenge';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { renderAddFab } from '../../../shared/lists/add-fab';
import { ReorderList, renderReorderHandle, withItemMoved } from '../../../shared/lists/reorder-list/reorder-list';
import { renderExample, STOCK_PICTURE } from './challenge-choice';

/** For staff: the popular challenges that administrators start from, in their order. */
@Component({ tag: 'kv-challenge-examples', styleUrl: 'kv-challenge-examples.css' })
export class KvChallengeExamples {
  /**
   * Undefined means that nothing has arrived yet and shows the loading sign; an empty array shows
   * an empty list.
   */
  @State() examples?: StoredChallenge[];
  @State() isReordering = false;

  private reads = new PageReads(this);

  connectedCallback() {
    this.reads.forMember(() =>
      this.reads.live<StoredChallenge[]>('examples', listenExampleChallenges, (examples) => {
        // Later spreads win: a field that the stored example lacks comes from the defaults, one
        // that it has is kept, and `exampleChallenge` is true whatever was stored.
        this.examples = examples.map((example) => ({ ...getChallengeDefaults(), ...example, exampleChallenge: true }));
      }),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * The row stays where it was dropped without waiting for the save. Moving the first of a, b, c
   * to the end would save b, c, a.
   */
  private move = (from: number, to: number) => {
    this.examples = withItemMoved(this.examples ?? [], from, to);
    void saveExampleOrder(this.examples.map(({ id }) => id));
  };

  private renderList() {
    // Failure is asked about first, because a read that failed before its first delivery leaves
    // `examples` undefined and would otherwise look like endless loading.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.examples) return <kv-loading />;
    return (
      <ReorderList disabled={!this.isReordering} onMove={this.move}>
        {this.examples.map((example) => (
          <ion-item key={example.id} lines="none">
            {renderExample(example, () => exampleChallengeOptions(example))}
            {renderReorderHandle(englishTitle(example))}
          </ion-item>
        ))}
      </ReorderList>
    );
  }

  render() {
    return (
      <Host>
        <ion-content>
          <kv-page-header
            showLogo
            showOverlay
            background={STOCK_PICTURE}
            headerTitle="Edit Popular Challenges"
            headerSubTitle="All listed here appear as initial challenge selections"
            defaultBackHref="/settings"
          >
            <ion-button
              slot="buttons-end"
              fill={this.isReordering ? 'solid' : 'clear'}
              color={this.isReordering ? 'primary' : undefined}
              onClick={() => (this.isReordering = !this.isReordering)}
            >
              {this.isReordering ? 'Done' : 'Reorder'}
            </ion-button>
          </kv-page-header>
          {this.renderList()}
          {renderAddFab(translate('CREATE_A_CHALLENGE'), () => editChallenge(getNewExample()))}
        </ion-content>
      </Host>
    );
  }
}
