/*
 * Renders the part of the assignment editor that lists its workouts, and changes them only by
 * calling back with a whole new array. The editor owns the list and passes it in again, so nothing
 * is kept here. Adding starts with a popover that asks for the kind of workout and then opens the
 * matching picker over the editor. Without a callback the same workouts are shown as a plain list.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { presentPopover } from '../../../../global/ui/popover';
import { FormSection, LinkRow } from '../../../shared/inputs/form/form';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../../shared/lists/reorder-list/reorder-list';
import { renderWithInfo } from '../portal-page/info-heading';

/**
 * A function, like `sources` below, so that the texts are looked up when they are shown and not
 * when the module loads.
 */
const explanation = () => [
  translate('ASSIGN_NO_WORKOUT_DESC'),
  translate('ASSIGN_ONE_WORKOUT_DESC'),
  translate('ASSIGN_MANY_WORKOUTS_DESC'),
];

/**
 * The values are compared in `chooseWorkoutType`, so both places must change together.
 */
const sources = () => [
  { value: 'kavoraWorkout', displayName: translate('CHOOSE_KAVORA_WORKOUT') },
  { value: 'customWorkout', displayName: translate('CHOOSE_CUSTOM_WORKOUT') },
];

interface AssignmentWorkoutsProps {
  /** The page over which the pickers open. */
  editor: HTMLElement;
  /**
   * Library slugs and custom workout ids together, in the teacher's order. Each may occur once:
   * they serve as keys, and removing one filters out every equal entry.
   */
  workouts: string[];
  /** Without it they are only to be read. */
  onChange?: (workouts: string[]) => void;
}

/**
 * `Required` asks for `onChange`, so this can be called only from the editable branch.
 */
async function chooseWorkoutType({ editor, workouts, onChange }: Required<AssignmentWorkoutsProps>, event?: Event) {
  // A popover closed without a choice matches neither case, and nothing happens.
  const source = await presentPopover<string>('kv-popover', { kvPopoverOptions: sources() }, { event });
  if (source === 'kavoraWorkout') {
    await pushPage(editor, 'kv-workout-library-page', {
      assignment: true,
      selectedWorkoutSlugs: workouts,
      // The library gets the whole current selection, and its answer replaces the list. The array
      // is copied, so the editor doesn't share it with the picker.
      selectWorkoutSlugs: (slugs: string[]) => onChange([...slugs]),
    });
  } else if (source === 'customWorkout') {
    await pushPage(editor, 'assignment-custom-workout-list', {
      assignment: { workouts },
      // The custom list reports only ids of its own, so they are joined to the present ones;
      // replacing would lose the library workouts. A set keeps the first position of each: ['x',
      // 'c1'] with ['c1', 'c2'] gives ['x', 'c1', 'c2'].
      selectWorkoutSlugs: (ids: string[]) => onChange([...new Set([...workouts, ...ids])]),
    });
  }
}

/** The editor's section with the workouts that students may choose from. */
export const AssignmentWorkouts: FunctionalComponent<AssignmentWorkoutsProps> = (props) => {
  const { editor, workouts, onChange } = props;
  const title = renderWithInfo(translate('WORKOUT_OPTIONS'), explanation());
  const note = !workouts.length && <p class="kv-quiet note">{translate('ASSIGN_NO_WORKOUT_NOTE')}</p>;
  // Past this return `onChange` is known to be there, which the handlers below rely on.
  if (!onChange) {
    return (
      <FormSection title={title}>
        {workouts.map((slug) => (
          <kv-workout-item key={slug} workoutSlug={slug} />
        ))}
        {note}
      </FormSection>
    );
  }
  return (
    <FormSection title={title}>
      <ReorderList onMove={(from, to) => onChange(withItemMoved(workouts, from, to))}>
        {workouts.map((slug, index) => (
          <ion-item key={slug} class="workout">
            {renderRemoveButton(translate('WORKOUT_NUMBER', { number: index + 1 }), () =>
              onChange(workouts.filter((other) => other !== slug)),
            )}
            <kv-workout-item workoutSlug={slug} />
            {renderReorderHandle(translate('WORKOUT_NUMBER', { number: index + 1 }))}
          </ion-item>
        ))}
      </ReorderList>
      <LinkRow
        icon="add-circle-outline"
        label={workouts.length ? translate('SELECT_ADDITIONAL_WORKOUTS') : translate('SELECT_WORKOUTS_OPTIONAL')}
        onClick={(tap?: Event) => chooseWorkoutType({ editor, workouts, onChange }, tap)}
      />
      {note}
    </FormSection>
  );
};
