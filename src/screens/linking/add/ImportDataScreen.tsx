import { Screen } from '@/components/kit/layout/Screen';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { ImportInBrowser } from '@/screens/imports/components/ImportInBrowser';
import { CSV_IMPORT } from '@common/copy/csvImport';

/** Stands in for the import of a file while an account is added on a phone. */
export function ImportDataScreen() {
  const { dismissModal } = useNavigation();
  return (
    <Screen>
      <NavBar title={CSV_IMPORT.SUBTITLE} right={{ icon: 'x', onPress: dismissModal }} />
      <ImportInBrowser />
    </Screen>
  );
}
