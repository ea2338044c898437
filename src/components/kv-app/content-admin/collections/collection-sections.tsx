/** What the editors of collections and of both kinds of category share. The styles are in collection-editor.css. */
import { type FunctionalComponent, h } from '@stencil/core';
import type { ContentDocBase } from '../../../../global/content-administration/content-doc';
import { contentImageUrl } from '../../../../global/workouts/images';
import { showStandInPicture } from '../../../../global/workouts/local-picture';
import { searchContent } from '../../../../global/workouts/lookups';
import { ReorderList, renderRemoveButton, renderReorderHandle } from '../../../shared/lists/reorder-list/reorder-list';
import { FormError, FormSection } from '../kit/fields';

export const renderSeriesImage = ({ slug }: ContentDocBase) =>
  slug ? <upload-image-to-gcs key="image" gcsAddress={`images/series/${slug}.jpg`} /> : null;

interface MemberListProps {
  /** Each button's label with what it does. */
  actions: Record<string, () => unknown>;
  /** Looks the members up in the deployed content, so it throws while that can't be read. */
  renderRows: () => unknown;
  onMove: (from: number, to: number) => void;
}

export const MemberList: FunctionalComponent<MemberListProps> = ({ actions, renderRows, onMove }) => {
  const renderList = () => {
    try {
      return <ReorderList onMove={onMove}>{renderRows()}</ReorderList>;
    } catch (error) {
      console.error('members not resolved', error);
      return <FormError text="There has been an error, are you in the wrong environment?" />;
    }
  };
  return (
    <div key="members" class="kv-member-list">
      <FormSection title="Collection Items">
        <div class="actions">
          {Object.entries(actions).map(([label, act]) => (
            <ion-button size="small" fill="outline" onClick={act}>
              <ion-icon slot="start" name="add" aria-hidden="true" />
              {label}
            </ion-button>
          ))}
        </div>
        {renderList()}
      </FormSection>
    </div>
  );
};

/** A member that the deployed content lacks stays in the list, marked. */
export function renderMemberRow({ slug, dataType }: { slug: string; dataType?: string }, remove: () => void) {
  const content = searchContent(slug);
  const name = content?.name ?? slug;
  // Members of a category name no type, and all have their pictures among the collections'.
  const image = contentImageUrl(slug, dataType ? (content?.dataType ?? dataType) : 'collections');
  return (
    <ion-item>
      {renderRemoveButton(name, remove)}
      <ion-thumbnail slot="start">
        <img key={image} loading="lazy" src={image} alt="" onError={showStandInPicture} />
      </ion-thumbnail>
      <ion-label class="ion-text-wrap">
        <div>{content !== null ? name : [<span class="kv-form-error">Error</span>, ` ${slug}`]}</div>
        <div class="kv-quiet">{dataType ?? content?.dataType}</div>
      </ion-label>
      {renderReorderHandle(name)}
    </ion-item>
  );
}
