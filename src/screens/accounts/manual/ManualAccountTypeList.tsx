/*
 * Lets the user choose what kind of manual account to add. The cached account types are split into
 * assets and liabilities, and a press on a row pushes the creation screen with that type. Loading
 * and failure are handled around the list, so the sections themselves can be computed from an
 * empty array.
 */
import { AccountGroup } from '@common/constants/accounts';
import { RowGroup } from '@/components/forms/RowGroup';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { getIcon } from '../shared/accountLook';
import { ManualAccountTypeListItem } from '../shared/ManualAccountTypeListItem';
import { ManualAccountCreationScreenRoute } from '../routes';
import { useCachedAccountTypeOptions } from './useCachedAccountTypeOptions';

// Each side has a type called "Other", which only the heading above it tells apart.
const SIDES = [
  { title: 'Assets', group: AccountGroup.ASSET },
  { title: 'Liabilities', group: AccountGroup.LIABILITY },
];

/**
 * The row passes on both texts of a type: the name identifies it to the server, and the display
 * serves the next screen as its title key. No subtype is passed, so that screen falls back on the
 * type's first one.
 */
export function ManualAccountTypeList() {
  const { push } = useNavigation();
  const { accountTypes, isLoadingInitialData, error, refetch } = useCachedAccountTypeOptions();
  const { screenError } = useScreenRetry({ error, retryFn: refetch });

  // Types keep the server's order within their section. A side left without types is dropped, so
  // no heading stands over an empty group; a type whose group matches neither side isn't shown.
  const sections = SIDES.map(({ title, group }) => ({
    title,
    types: accountTypes.filter((type) => type.group === group && type.name !== 'OTHER'),
  })).filter(({ types }) => types.length > 0);

  return (
    <Screen screenError={screenError}>
      {isLoadingInitialData ? (
        <LoadingArea />
      ) : (
        <PageBody>
          <QelText size="sm" color="secondary" className="px-default">
            You enter a manual account and its balance yourself. Checking and savings are under Cash.
          </QelText>
          {sections.map(({ title, types }) => (
            <RowGroup isList key={title} title={title}>
              {types.map(({ name, display }) => (
                <ManualAccountTypeListItem
                  key={name}
                  title={display}
                  icon={getIcon(name) ?? 'dollar-sign'}
                  onPress={() => push(ManualAccountCreationScreenRoute, { accountType: name, headerTitle: display })}
                />
              ))}
            </RowGroup>
          ))}
        </PageBody>
      )}
    </Screen>
  );
}
