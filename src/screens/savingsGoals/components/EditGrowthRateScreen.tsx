/*
 * Lets the user enter an account's yearly growth rate and writes it to that account. The rate
 * arrives and is saved as a percentage, but is held in state as a fraction, the form that the
 * input takes and hands back. Saving runs in a fixed order: the write, then the caller's callback,
 * then the closing of the modal. A write that rejects skips the two later steps and ends in an
 * alert, so the entry stays on screen.
 */
import { round } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';
import { PercentageInput } from '@/components/forms/PercentageInput';
import { RowGroup } from '@/components/forms/RowGroup';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { Screen } from '@/components/kit/layout/Screen';
import { UPDATE_ACCOUNT } from '@/screens/accounts/shared/documents';
import { TRY_LATER } from '@common/copy/general';
import { ContributionLogo } from './ContributionLogo';

interface Props {
  accountId: string | null;
  accountName: string;
  /**
   * The rest pattern gathers this and accountLogoUrl and spreads them into ContributionLogo, so
   * any prop added here goes there too unless it is destructured by name.
   */
  accountIcon?: string | null;
  accountLogoUrl?: string | null;
  /** In percent a year. */
  growthRate?: number;
  onSave?: () => void;
}

/** How much an account is expected to grow, by which the forecasts of its goals are made. */
export function EditGrowthRateScreen({ accountId, accountName, growthRate, onSave, ...logo }: Props) {
  const { dismissModal } = useNavigation();
  // A rate of 4.5 becomes 0.045. A missing rate starts as null, which keeps "not set" apart from a
  // rate of 0. The prop is read on the first render only, so a later change of it does not replace
  // what was typed.
  const [fraction, setFraction] = useState(growthRate === undefined ? null : growthRate / 100);
  const updateAccount = useWrite(UPDATE_ACCOUNT);
  const submission = useSubmission<{ growthRate: number }>();
  const [isSaving, save] = useLoading(async () => {
    // An empty field is saved as 0. The rounding matches the three decimals of the input and drops
    // floating point residue: 0.07 * 100 gives 7.000000000000001, which is saved as 7.
    const values = { growthRate: round((fraction ?? 0) * 100, 3) };
    await submission.run(values, () => updateAccount({ input: { id: accountId!, ...values } }));
    onSave?.();
    dismissModal();
  });

  return (
    <Screen>
      <NavBar
        left={{ text: 'Cancel', onPress: () => dismissModal() }}
        right={{
          text: 'Save',
          pending: isSaving,
          // Nothing awaits a press handler, so a rejection has to be caught here or it would go
          // unhandled.
          onPress: () => save().catch((error: unknown) => alertFailedWrite(error, TRY_LATER)),
        }}
      />
      <PageBody>
        <RowGroup>
          <View className="min-h-12 flex-row items-center gap-sm border-b border-divider-primary px-default">
            <ContributionLogo {...logo} />
            <QelText numberOfLines={1} className="shrink">
              {accountName}
            </QelText>
          </View>
          <View className="min-h-12 flex-row items-center justify-between gap-sm px-default">
            <QelText className="shrink">Annual growth rate</QelText>
            <PercentageInput
              autoFocus
              selectTextOnFocus
              aria-label="Annual growth rate"
              precision={3}
              placeholder="0.000%"
              value={fraction}
              onChange={setFraction}
              style={{ width: 100, textAlign: 'right' }}
            />
          </View>
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
