/*
 * Lets a person set owners for a group of accounts, either one owner for all or one per account.
 * The editing hook loads the accounts with their present owners and writes changes; `useChoices`
 * holds what is picked on screen. Both ways of choosing end in `save`, which updates the screen
 * first and then writes. The switch decides which of the two pickers is shown, and is offered for
 * two or more accounts.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { OwnershipRadioGroup } from './OwnershipRadioGroup';
import { spacePx } from '@/theme/tokens';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import type { AssignmentValues } from './shared/useAccountAssignments';
import { useChoices } from './shared/useChoices';
import { AccountOwnershipGroupList } from './owners/AccountOwnershipGroupList';
import { OWNERS_NOT_SAVED } from './owners/BulkEditAccountOwnershipModal';
import { getOwnerField, useAccountOwnershipEditing } from './owners/useAccountOwnershipEditing';

/** Asks who owns the accounts that were just linked. Each choice is saved at once. */
export function NewAccountOwnershipSetup({ accountIds }: { accountIds: readonly string[] }) {
  const { accounts, initialValues, isLoadingInitialData, updateAccountOwnership } =
    useAccountOwnershipEditing(accountIds);
  const { values, setChoices } = useChoices(initialValues);
  const [wantsSameOwner, setWantsSameOwner] = useState(true);
  const [commonOwner, setCommonOwner] = useState<string>(OWNERSHIP_SHARED_VALUE);
  const toast = useToast(QelToast);

  // All are handed over each time, so that the next choice also saves one that failed.
  const save = (owners: AssignmentValues) => {
    // The new owners are spread last, so they win over the earlier choice for the same field while
    // the other fields stay as they were.
    const merged = { ...values, ...owners };
    // The choice shows before the write is answered. A failure brings a toast and leaves the
    // choice standing, ready to be sent again with the next one.
    setChoices(merged);
    updateAccountOwnership(merged).catch((error: unknown) =>
      alertFailedWrite(error, { toast, title: OWNERS_NOT_SAVED, text: 'Please try again' }),
    );
  };
  const saveOne = useStableCallback((field: string, owner: string) => save({ [field]: owner }));
  // Gives one owner to the whole group: with accounts "a" and "b" and the owner "1", both of their
  // fields become "1" in a single save. The owner is also kept apart, for when the switch is
  // turned on again.
  const saveForAll = (owner: string) => {
    setCommonOwner(owner);
    save(Object.fromEntries(accounts.map(({ id }) => [getOwnerField(id), owner])));
  };
  // Turning the switch on replaces the individual choices with the common owner and saves that.
  // Turning it off saves nothing; it just opens the list for separate choices, which start from
  // the values held so far.
  const changeSwitch = (isOn: boolean) => {
    setWantsSameOwner(isOn);
    if (isOn) saveForAll(commonOwner);
  };

  // The early returns have to stay below the hooks, which React needs to run in the same order on
  // each render.
  if (accountIds.length === 0) return null;
  if (isLoadingInitialData) return <LoadingArea />;

  // Counts the accounts that were loaded, not the ids handed in. With a single account the switch
  // is hidden, and its initial "on" must not hide the picker in the list, hence the second
  // condition.
  const canShareOwner = accounts.length > 1;
  const hasSameOwner = canShareOwner && wantsSameOwner;
  return (
    <View className="gap-default">
      {canShareOwner && (
        <View className="overflow-hidden rounded-lg border border-border-primary bg-background-primary shadow-sm">
          <SettingsToggle
            text="These accounts have the same owner"
            subtitle="Set one owner for these accounts. (Note: account owner applies to all transactions by default.)"
            value={wantsSameOwner}
            onValueChange={changeSwitch}
            style={{ padding: spacePx.default }}
          />
          {hasSameOwner && (
            <View className="flex-row items-center justify-between gap-sm border-t border-divider-primary px-default py-sm">
              <QelText weight="medium">Owner</QelText>
              <OwnershipRadioGroup ownedByUser={commonOwner} onChange={saveForAll} />
            </View>
          )}
        </View>
      )}
      <AccountOwnershipGroupList accounts={accounts} values={values} showOwnership={!hasSameOwner} onChange={saveOne} />
    </View>
  );
}
