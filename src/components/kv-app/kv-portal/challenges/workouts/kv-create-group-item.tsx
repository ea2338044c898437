import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { askForText } from '../../../../../global/ui/ask-for-text';
import { LinkRow } from '../../../../shared/inputs/form/form';

/** A row that asks for the name of a group of workouts. The page that places it stores the name. */
@Component({ tag: 'kv-create-group-item' })
export class KvCreateGroupItem {
  /** The group that is renamed; none for a new one. */
  @Prop() groupId?: string;

  /** Its present name. */
  @Prop() groupName?: string;

  /** The groups so far, after which a new one is numbered. */
  @Prop() groups: unknown[] = [];

  /** A name was given. */
  @Event() groupNamed!: EventEmitter<{ id?: string; name: string }>;

  private showCreateGroupNameAlert = async () => {
    const value = this.groupName || translate('TEAM_NUMBER', { number: this.groups.length + 1 });
    const input = { value, placeholder: translate('GROUP_NAME') };
    const name = await askForText({ subHeader: translate('NAME_WORKOUT_GROUP') }, input, translate('SAVE'));
    if (name) this.groupNamed.emit({ id: this.groupId, name });
  };

  render() {
    return (
      <LinkRow
        label={translate('CREATE_WORKOUT_GROUPS')}
        note={translate('CREATE_WORKOUT_GROUPS_DESC')}
        onClick={this.showCreateGroupNameAlert}
      />
    );
  }
}
