/*
 * Edits a list of announcement slides and opens the feature modal with them. The list is the
 * component's only state: each finished field goes through withField into a new list, and the
 * form, the JSON and the modal all take their slides from it.
 */
import { Component, h, State } from '@stencil/core';
import { presentModal } from '../../../../global/ui/modals';
import type { FeatureAnnouncement } from '../../../../global/user-doc/feature-announcements';
import { FormSection } from '../../../shared/inputs/form/form';
import { typing } from '../../../shared/inputs/form/typing';
import { renderToolPage } from '../tool-page';
import { BILLBOARD_FIELDS, type BillboardField, withField } from './billboard-fields';
import { JsonBox } from './tester-fields';

/** Composes the slides that announce a feature, and shows them as members will see them. */
@Component({ tag: 'kv-test-billboards-page', styleUrls: ['../../../shared/inputs/form/form.css', 'testers.css'] })
export class KvTestBillboardsPage {
  @State() features: FeatureAnnouncement[] = [{ title: '' }];

  /**
   * Array.with copies the list, and assigning the copy makes Stencil render again. It throws a
   * RangeError for an index that does not exist; the indexes here hold because slides are added at
   * the end and none is removed.
   */
  private setFeaturePropertyAtIndex(field: BillboardField, index: number, text?: string | null) {
    this.features = this.features.with(index, withField(this.features[index], field, text));
  }

  private addSlide = () => {
    this.features = [...this.features, { title: '' }];
  };

  /**
   * The modal gets the list as it stands at the click. Tapping the backdrop does not close it.
   */
  private showBillboard = () =>
    presentModal(
      'kv-feature-modal',
      { features: this.features },
      { cssClass: 'feature-modal', backdropDismiss: false },
    );

  /**
   * An arrow function, because render hands it to map without its object. The version field is
   * given an empty text because the slide holds a number such as 100200, not the dotted form.
   */
  private renderSlide = (slide: FeatureAnnouncement, index: number) => (
    <FormSection title={`Slide ${index + 1}`}>
      {BILLBOARD_FIELDS.map(({ field, label, explanation }) => (
        <ion-item class="kv-field">
          <ion-label class="ion-text-wrap">
            <h3>{label}</h3>
            <div class="kv-quiet">{explanation}</div>
          </ion-label>
          <ion-input
            aria-label={label}
            placeholder={label}
            type={field === 'timestampMillis' ? 'number' : 'text'}
            // The version stays as it was typed, with its dots.
            {...typing({
              text: field === 'version' ? '' : String(slide[field] ?? ''),
              // A refused text leaves the slide as it was, so the JSON below shows what was really
              // taken.
              onFinish: (text) => void this.setFeaturePropertyAtIndex(field, index, text),
            })}
          />
        </ion-item>
      ))}
    </FormSection>
  );

  render() {
    return renderToolPage('Test Billboards', [
      this.features.map(this.renderSlide),
      <ion-button key="add" fill="clear" onClick={this.addSlide}>
        <ion-icon slot="start" name="add" aria-hidden="true" />
        Add Another
      </ion-button>,
      <ion-button key="show" expand="block" onClick={this.showBillboard}>
        Show Billboard
      </ion-button>,
      <JsonBox record={this.features} />,
    ]);
  }
}
