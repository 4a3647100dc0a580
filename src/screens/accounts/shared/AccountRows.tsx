import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { getTodayISODate } from '@common/lib/dates';

/** What a form asks about an account first, and last of it since when the household has it. */
export const AccountRows = ({ children }: PropsWithChildren) => (
  <View className="gap-sm">
    <RowGroup>
      {children}
      <Field.Date name="heldSince" label="Yours since" placeholder="Always" maxDate={getTodayISODate()} />
    </RowGroup>
    <QelText size="sm" color="secondary" className="px-xl">
      Your net worth counts it from then on.
    </QelText>
  </View>
);
