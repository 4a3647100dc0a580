/*
 * Lists feature flags with the value in force for each and lets an employee search, open or reset
 * them. The names come from three places: the treatments in SplitContext, the stored overrides and
 * the stored pins. They are merged, filtered by the search text, sorted and then grouped with
 * pinned ones first. Each badge takes the override if there is one, then the treatment, then the
 * default value. Editing happens in a separate modal that receives just the flag's name, so this
 * screen writes nothing but the reset of the overrides.
 */
import { partition } from 'es-toolkit';
import { useContext, useState } from 'react';
import { FlatList, View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { Icon } from '@/components/kit/media/Icon';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelText } from '@/components/qel/QelText';
import { SplitContext } from '@/lib/flags/SplitContext';
import { DEFAULT_SPLIT_TREATMENT_VALUE } from '@/lib/flags/useSplitTreatments';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { getFeatureFlagOverrides, getFeatureFlagPins } from '@/state/employee/selectors';
import { clearFeatureFlagOverrides } from '@/state/employee/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { EMPLOYEE_MENU } from '@common/copy/employeeMenu';
import { DebugFeatureFlagScreenRoute } from '../routes';

export function DebugFeatureFlagsScreen() {
  const dispatch = useDispatch();
  const { showModal } = useNavigation();
  const { treatments } = useContext(SplitContext).user;
  const overrides = useSelector(getFeatureFlagOverrides);
  // A key may stay in the map with an empty value, so only names with a truthy override count.
  // This list also decides whether "Reset all" is offered.
  const overridden = Object.keys(overrides).filter((name) => overrides[name]);
  const pins = useSelector(getFeatureFlagPins);
  const pinned = Object.keys(pins).filter((name) => pins[name]);
  const [search, setSearch] = useState('');

  // Matching ignores case, but the trimmed text keeps its case because the empty state passes it
  // on as the name of the flag to override.
  const wanted = search.trim();
  // Overridden and pinned names are added since the treatments may lack them; without that, an
  // override made for a name the service doesn't know would vanish from the list. The Set drops
  // names that occur in several sources, which also keeps the list keys unique.
  const found = [...new Set([...Object.keys(treatments), ...overridden, ...pinned])]
    .filter((name) => name.toLowerCase().includes(wanted.toLowerCase()))
    .sort();
  // Partition keeps the sorted order inside both groups: a, b, c with b pinned becomes b, a, c.
  const names = partition(found, (name) => pins[name] ?? false).flat();
  const edit = (name: string) => showModal(DebugFeatureFlagScreenRoute, { name });

  return (
    <Screen>
      <NavBar
        title="Feature flags"
        right={
          overridden.length > 0 && {
            text: 'Reset all',
            color: 'blue9',
            onPress: () => dispatch(clearFeatureFlagOverrides()),
          }
        }
      />
      <SearchHeader value={search} onChangeText={setSearch} />
      <FlatList
        data={names}
        keyExtractor={(name) => name}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={PAGE_COLUMN}
        ListHeaderComponent={
          <QelText size="sm" color="secondary" className="p-default">
            {EMPLOYEE_MENU.FEATURE_FLAGS.WARNING} It ends when the app restarts or you sign out.
          </QelText>
        }
        renderItem={({ item: name }) => (
          <SegwayLink
            title={name}
            titleNumberOfLines={2}
            className="bg-background-primary"
            right={
              <View className="mr-xs max-w-[40%] flex-row items-center gap-xs">
                {pins[name] && <Icon name="pin" size={16} color="content.secondary" />}
                <QelBadge color={overrides[name] ? 'brand' : 'gray-primary'}>
                  {overrides[name] ?? treatments[name]?.treatment ?? DEFAULT_SPLIT_TREATMENT_VALUE}
                </QelBadge>
              </View>
            }
            onPress={() => edit(name)}
          />
        )}
        ListEmptyComponent={
          <Empty
            icon="flag"
            title={wanted ? 'No flag of this name' : 'The flag service knows no flags'}
            subtitle={wanted && 'The flag service doesn’t know it, but the app may.'}
            buttonTitle={wanted && `Override ${wanted}`}
            onPressButton={() => edit(wanted)}
          />
        }
      />
    </Screen>
  );
}
