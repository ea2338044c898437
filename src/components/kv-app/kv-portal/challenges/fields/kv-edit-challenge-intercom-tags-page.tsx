/*
 * Edits a list of tags in place, with one text field per tag, once kavoraAdmin is set. The tags
 * are read from the challenge when the page loads, and from then on the state is what counts.
 * Typing, adding and removing each build a new array and hand it to change, which redraws the page
 * and reports the trimmed tags. The save button therefore has nothing to store and just leaves the
 * page.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { leavePage } from '../../../../../global/pages/leave-page';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, LinkRow, renderSaveButton, TextField } from '../../../../shared/inputs/form/form';
import { renderRemoveButton } from '../../../../shared/lists/reorder-list/reorder-list';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';
import { renderMenuHeader } from '../../../../shared/page-frames/menu-header/menu-header';

/** The tags that the support team's tool gives to those who join a challenge. */
@Component({ tag: 'kv-edit-challenge-intercom-tags-page', styleUrl: 'fields.css' })
export class KvEditChallengeIntercomTagsPage {
  @Element() el!: HTMLElement;

  @Prop() challenge?: Challenge;

  /** Anybody else is told that the page is not for them. */
  @Prop() kavoraAdmin = false;

  /** Hears the tags after every change, so that every way out keeps them. */
  @Prop() callback?: (tags: string[]) => void;

  /** As they were typed. */
  @State() tags: string[] = [];

  componentWillLoad() {
    // A missing challenge or a challenge without tags starts as an empty list. This is read once,
    // so a new challenge prop does not overwrite what was typed.
    this.tags = this.challenge?.intercomTags ?? [];
  }

  /**
   * The state keeps the raw text, so that a space typed between two words stays in the field,
   * while the callback gets trimmed copies: ' spring run ' is reported as 'spring run'. An empty
   * row is reported too, as ''.
   */
  private change(tags: string[]) {
    this.tags = tags;
    this.callback?.(tags.map((tag) => tag.trim()));
  }

  /**
   * A tag is known by its position and not by its text, so two equal tags can be edited or removed
   * separately. With ['a', 'b'], typing 'c' at position 1 gives ['a', 'c'], and the field is
   * labelled 2.
   */
  private renderTag = (tag: string, position: number) => (
    <TextField
      label={`Intercom Tag ${position + 1}`}
      value={tag}
      onInput={(text) => this.change(this.tags.map((other, at) => (at === position ? text : other)))}
    >
      {renderRemoveButton(tag, () => this.change(this.tags.filter((_, at) => at !== position)))}
    </TextField>
  );

  render() {
    if (!this.kavoraAdmin) return renderMissingPermission();
    const save = renderSaveButton(() => leavePage(this.el));
    return [
      <ion-header>{renderBackToolbar('Edit Intercom Tags', '/', save)}</ion-header>,
      <ion-content>
        <div class="kv-form">
          <FormSection>
            {this.tags.map(this.renderTag)}
            <LinkRow icon="add-circle" label="Add Intercom Tag" onClick={() => this.change([...this.tags, ''])} />
          </FormSection>
        </div>
      </ion-content>,
    ];
  }
}

const renderMissingPermission = () => [
  renderMenuHeader(translate('MISSING_PERMISSION')),
  <ion-content>
    <div class="kv-page-message">
      <ion-icon name="lock-closed-outline" aria-hidden="true" />
      <h1>{translate('MISSING_PERMISSION')}</h1>
      <p>{translate('MISSING_PERMISSION_DESC')}</p>
    </div>
  </ion-content>,
];
