/*
 * A toggle that connects a property account to its Zestimate. Turning it on opens the property
 * search and changes nothing until a property is chosen; turning it off is reported straight away.
 * The state of the toggle lives with the caller, who gets the choice through
 * onNavigateToEditAccount.
 */
import { View } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { useNavigation } from '@/navigation/useNavigation';
import { ZillowPropertySearchScreenRoute } from './routes';

interface PropertyToFollow {
  accountId: string;
  zestimate: number;
  zpid: string;
}

interface Props {
  /** As the account's form holds it: it turns true only when the caller has taken over the chosen property. */
  currentIsSyncedValue: boolean;
  /**
   * Locks the toggle, so the sync can't be turned off here.
   */
  isSynced: boolean;
  /**
   * While this is false, a toggle that is on brings the warning that the sync can't be undone.
   */
  isSyncedRealEstate: boolean;
  accountId: string;
  /**
   * Typed as false because turning on goes through the search instead.
   */
  onSyncToggle: (isSynced: false) => void;
  onNavigateToEditAccount: (property: PropertyToFollow) => void;
}

export function ZillowSyncSection({ currentIsSyncedValue, isSynced, isSyncedRealEstate, accountId, ...props }: Props) {
  const { push } = useNavigation();

  // Decides by the caller's value, not by the one the toggle reports, so leaving the search
  // without a choice leaves the toggle off.
  function change() {
    if (currentIsSyncedValue) return props.onSyncToggle(false);
    push(ZillowPropertySearchScreenRoute, {
      // The name of the chosen property is dropped; the account id is added, and the balance goes
      // back to being called zestimate.
      onItemSelect({ accountBalance, zpid }) {
        props.onNavigateToEditAccount({ accountId, zestimate: accountBalance, zpid });
      },
    });
  }

  return (
    <View className="gap-sm">
      <View className="overflow-hidden rounded-lg">
        <SettingsToggle
          text="Sync value from Zillow"
          subtitle="Use Zillow's Zestimate to automatically track the value of this property."
          value={currentIsSyncedValue}
          disabled={isSynced}
          onValueChange={change}
        />
      </View>
      {currentIsSyncedValue && !isSyncedRealEstate && (
        <Banner type="warning" icon="alert-triangle">
          Note: Once a manual account is set to sync with Zillow, it cannot be changed back.
        </Banner>
      )}
    </View>
  );
}
