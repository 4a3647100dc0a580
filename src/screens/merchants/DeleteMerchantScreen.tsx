/*
 * Asks for a successor before a merchant is deleted, since its transactions and rules have to move
 * somewhere. The choice is made on a second screen, which hands the merchant back into this one's
 * state, and the button then passes its id to `onConfirm`. The deletion itself and the closing of
 * the screen are left to the caller.
 */
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { makeRelationSentence } from './relationSentence';
import { MerchantSelectScreenRoute } from './routes';

interface Props {
  merchantId: string;
  merchantName: string;
  transactionCount: number;
  ruleCount: number;
  /** Resolves when the deletion has failed, or has closed this screen. */
  onConfirm: (successorId: string) => Promise<void>;
}

/** Asks which merchant takes over the transactions and rules of one that is to be deleted. */
export function DeleteMerchantScreen({ merchantId, merchantName, transactionCount, ruleCount, onConfirm }: Props) {
  const { push } = useNavigation();
  // Undefined until a merchant is picked, which keeps the delete button disabled. The name is held
  // only for display; the id is what gets confirmed.
  const [successor, setSuccessor] = useState<{ id: string; name: string }>();
  // While the caller's promise is pending, both the row and the button are disabled, so the
  // successor can't change midway and a second press does nothing.
  const [isDeleting, confirm] = useLoading(onConfirm);

  // The picker leaves out `merchantId`, because a merchant that is about to go can't take over its
  // own transactions.
  return (
    <Screen>
      <PageBody>
        <QelText size="lg" weight="medium">
          {`Are you sure you want to delete the "${merchantName}" merchant?`}
        </QelText>
        <QelText>
          <QelText weight="medium">
            {`There ${makeRelationSentence(transactionCount, ruleCount)} still tied to this merchant.`}
          </QelText>
          {
            ' Select a new merchant to update these transactions to before deleting. The rules targeting this merchant will also be updated to the new merchant you select.'
          }
        </QelText>
        <RowGroup>
          <InputRow.Button
            title="New merchant"
            placeholder="Select a merchant..."
            value={successor?.name}
            disabled={isDeleting}
            onPress={() => push(MerchantSelectScreenRoute, { excludedId: merchantId, onSelectMerchant: setSuccessor })}
          />
        </RowGroup>
      </PageBody>
      <PageFooter>
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isDeleting}
          disabled={isDeleting || !successor}
          onPress={() => successor && void confirm(successor.id)}
        >
          Delete merchant
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
