import { Component, Element, h, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { injuryChoice, shownAnswers } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import { renderAnswerButtons } from '../../shared/account/answer-buttons';
import { AnswerEditor } from '../../shared/account/answer-editor';

/** Edits where the member is injured. */
@Component({
  tag: 'kv-edit-injuries-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/account/answer-buttons.css'],
})
export class KvEditInjuriesPage {
  @Element() el!: HTMLElement;

  /** Unset until the first tap. */
  @State() injuryArea?: string[];

  componentDidLoad() {
    void trackEvent('viewed_rec_injuries_page');
  }

  render() {
    const { injuryArea } = this;
    const choice = injuryChoice();
    return (
      <AnswerEditor
        page={this.el}
        title={translate('EDIT_INJURIES')}
        question={translate('INJURIES_QUESTION')}
        changes={{ injuryArea }}
        renderAnswers={(stored) =>
          renderAnswerButtons(
            choice,
            injuryArea ?? shownAnswers(choice, stored.injuryArea),
            (answers) => (this.injuryArea = answers),
          )
        }
      />
    );
  }
}
