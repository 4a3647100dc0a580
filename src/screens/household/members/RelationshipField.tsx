/*
 * Draws one radio per option inside a titled group and ties the choice to a form field found by
 * its name. The form context holds the value: a press hands the option's value to the context's
 * change handler, and the checked state is read back from the same context.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Radio } from '@/components/forms/Radio';
import { RowGroup } from '@/components/forms/RowGroup';
import { useFormContext } from '@/components/forms/FormContext';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { arrowKeyProps } from '@/platform/inputProps';
import { View } from 'react-native';

type Props = { name: string; title: string; options: readonly { value: string; label: string; icon: IconName }[] };

/**
 * The value of an option is also its React key, so values must not repeat within `options`.
 */
export function PartnerRadioGroupField({ name, title, options }: Props) {
  const { values, errors, handleChangeField } = useFormContext();
  // A missing or empty error draws no alert. Otherwise the text appears below the radios and, by
  // its role, is announced.
  const error = errors[name];
  return (
    <RowGroup isList title={title}>
      <View role="radiogroup" aria-label={title} {...arrowKeyProps}>
        {options.map(({ value, label, icon }) => (
          <Touchable
            key={value}
            role="radio"
            aria-checked={values[name] === value}
            onPress={() => handleChangeField(name)(value)}
            className="min-h-16 flex-row items-center gap-default border-b border-divider-primary px-default py-xs"
          >
            <Icon name={icon} size={16} color="content.secondary" />
            <QelText size="sm" weight="medium" className="flex-1">
              {label}
            </QelText>
            <Radio active={values[name] === value} />
          </Touchable>
        ))}
      </View>
      {!!error && (
        <QelText role="alert" size="sm" color="danger" className="px-default py-xs">
          {error}
        </QelText>
      )}
    </RowGroup>
  );
}
