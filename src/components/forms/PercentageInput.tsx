/*
 * Converts between the fraction that the caller holds and the percentage in the input. A `value`
 * of 0.25 goes down as 25, and an entered 30 comes back as 0.3. Null stands for an empty input in
 * both directions.
 */
import { clamp, isNil, round } from 'es-toolkit';
import { MaskedNumberInput, type MaskedNumberInputProps } from './MaskedNumberInput';

export type PercentageInputProps = Omit<MaskedNumberInputProps, 'onChangeValue' | 'minValue' | 'suffix'> & {
  onChange: (fraction: number | null) => void;
};

// Rounded, because 0.07 * 100 is 7.000000000000001.
const toPercent = (fraction: number) => clamp(round(fraction * 100, 8), 0, 100);

/** Shows and takes a percentage, while `value`, `maxValue` and `onChange` speak in fractions. */
export function PercentageInput({ value, maxValue = 1, onChange, ...props }: PercentageInputProps) {
  // The ten places kept for a fraction match the eight kept for a percentage, so nothing is lost
  // on the way back. A `maxValue` of 0.5 becomes 50, and one above 1 is held at 100.
  return (
    <MaskedNumberInput
      {...props}
      value={isNil(value) ? null : toPercent(value)}
      onChangeValue={(percent) => onChange(percent === null ? null : round(percent / 100, 10))}
      minValue={0}
      maxValue={toPercent(maxValue)}
      suffix="%"
    />
  );
}
