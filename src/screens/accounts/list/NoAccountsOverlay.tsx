/*
 * Shows its children faded, with a card over them that invites the user to add an account. The
 * children fill the view inside ScreenOverlay, and the card is centred in a layer of its own. The
 * card's button calls onAddAccount, and the parent decides what follows.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/Icon';
import { ScreenOverlay } from '@/components/privacy/ScreenOverlay';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';

/** Dims the sample accounts under an invitation to add a real one. */
export function NoAccountsOverlay({ onAddAccount, children }: PropsWithChildren<{ onAddAccount: () => void }>) {
  // The order of the two layers matters: the second covers the whole area, so it lies on top and
  // takes the touches that would otherwise reach the samples.
  return (
    <View className="flex-1">
      <ScreenOverlay hidden={false}>
        <View className="flex-1 opacity-60">{children}</View>
      </ScreenOverlay>
      <View className="absolute inset-0 items-center justify-center p-xl">
        <QelEmpty
          variant="brand"
          icon={<Icon name="layers" size={24} color="content.brand" />}
          title="See everything in one place"
          description="Add what you own and what you owe, and follow your net worth over time."
          className="w-full max-w-[400px] rounded-xl bg-background-primary shadow-lg"
        >
          <QelEmpty.Actions>
            <QelButton variant="primary" size="md" onPress={onAddAccount}>
              Add an account
            </QelButton>
          </QelEmpty.Actions>
        </QelEmpty>
      </View>
    </View>
  );
}
