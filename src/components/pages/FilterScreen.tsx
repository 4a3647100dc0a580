/*
 * Wraps filters in a form on a screen of their own, and hands the submitted values to the caller
 * before going back.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { Form, type FormProps } from '../forms/Form';
import { Screen } from '../kit/layout/Screen';

type Props<Values> = Pick<FormProps<Values>, 'initialValues' | 'isInitialValid' | 'children'> & {
  onApply: (values: Values) => void;
};

/** A screen of filters, around a `FilterPage`. It closes when they are applied. */
export function FilterScreen<Values extends object>({ onApply, ...form }: Props<Values>) {
  const { goBack } = useNavigation();

  // The values are handed over before the screen closes; if `onApply` throws, `goBack` isn't
  // reached. A promise it returns is not awaited.
  function apply(values: Values) {
    onApply(values);
    goBack();
  }

  return (
    <Screen backgroundColor="background.page">
      <Form className="flex-1" onSubmit={apply} {...form} />
    </Screen>
  );
}
