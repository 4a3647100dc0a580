/*
 * Shows one holding on its own screen and lets a manual one be deleted. The holding passed in is a
 * starting point: the cached fragment with the same id replaces it once complete, and that copy
 * feeds the title, the menu and the figures handed to InvestmentDetails. A deletion goes from the
 * menu through the write to the caller's callback and then back to the previous screen.
 */
import { useFragment } from '@apollo/client/react';
import { useMemo } from 'react';
import {
  HoldingFieldsFragmentDoc,
  type HoldingFieldsFragment,
  type HoldingSecurityFieldsFragment,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { DELETE_HOLDING_MUTATION } from '../documents';
import { InvestmentDetails } from './InvestmentDetails';

interface Props {
  holding: HoldingFieldsFragment;
  security: Maybe<HoldingSecurityFieldsFragment>;
  showAccountHeader?: boolean;
  /** Called just before the screen closes. */
  afterDeleteHolding?: () => void;
}

export function HoldingDetailScreen({ holding: opened, security, showAccountHeader, afterDeleteHolding }: Props) {
  // After the lock the screen comes back with its first props, and the form would save their old figures again.
  const cached = useFragment({
    fragment: HoldingFieldsFragmentDoc,
    fragmentName: 'HoldingFields',
    from: { __typename: 'Holding', id: opened.id },
  });
  // An entry that lacks some field of the fragment is not complete, so the screen falls back to
  // the props instead of drawing partial figures.
  const holding = cached.complete ? cached.data : opened;

  const { goBack } = useNavigation();
  const deleteHolding = useWrite(DELETE_HOLDING_MUTATION);
  // The order matters: if the write rejects, neither the callback nor goBack runs, so the screen
  // stays open behind the alert and the deletion can be tried again.
  const [isDeleting, remove] = useLoading(async () => {
    try {
      await deleteHolding({ id: holding.id });
      afterDeleteHolding?.();
      goBack();
    } catch (failure) {
      alertFailedWrite(failure);
    }
  });

  const onPress = useStableCallback(() => void remove());
  // The menu is a component type, and React remounts whatever is drawn by a new type. The stable
  // onPress keeps this memo from making one on every render.
  const menu = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        actions: [{ title: 'Delete holding', icon: 'trash-2', style: 'destructive', onPress }],
      }),
    [onPress],
  );

  // While the deletion runs, the pending state takes the menu's place, so a second one can't be
  // started from it. A holding that isn't manual gets no menu.
  return (
    <Screen>
      <NavBar
        title={showAccountHeader ? holding.account.displayName : undefined}
        right={isDeleting ? { pending: true } : holding.isManual && { component: menu }}
      />
      <ScrollView
        avoidKeyboard
        keyboardShouldPersistTaps="handled"
        contentContainerClassName="pb-2xl"
        contentContainerStyle={LIST_COLUMN}
      >
        <InvestmentDetails
          security={security}
          holdings={[holding]}
          basis={holding.costBasis}
          quantity={holding.quantity}
          totalValue={holding.value}
        />
      </ScrollView>
    </Screen>
  );
}
