import { presentModal } from '../../../../global/ui/modals';
import type { ImportDataType } from './import-rows';

/** Only its buttons close it: a tap beside it would drop the table. */
export const openCsvImport = (dataType: ImportDataType): Promise<void> =>
  presentModal(
    'kv-upload-multiple-firestore-data',
    { dataType },
    { cssClass: 'kv-large-modal', backdropDismiss: false },
  );
