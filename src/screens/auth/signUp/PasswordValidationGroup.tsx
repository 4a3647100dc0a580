/*
 * Shows each password rule as met or not while the user types. It reads the password from the
 * form's context and tests it against the rules one at a time, whereas the exported merged schema
 * serves the form's own validation.
 */
import { View } from 'react-native';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { QelText } from '@/components/qel/QelText';
import {
  getMergedSignupPasswordSchema,
  SIGNUP_PASSWORD_SCHEMAS,
  validateWithPasswordSchema,
} from '@common/lib/validation/passwordRules';

const LABEL = 'Password';
/**
 * Mark and circle share one colour, so an unmet rule shows a plain disc without a visible tick.
 */
const UNMET_BADGE = { backgroundColor: 'background.tertiary', iconColor: 'background.tertiary' } as const;

export const MergedPasswordSchema = getMergedSignupPasswordSchema(LABEL);

/**
 * Read out as one element, whose label says in words what the tick and colour show.
 */
function StatusRow({ meetsCriteria, criteriaMessage }: ReturnType<typeof validateWithPasswordSchema>) {
  return (
    <View
      accessible
      role="listitem"
      aria-label={`${criteriaMessage}: ${meetsCriteria ? 'met' : 'not met'}`}
      className="flex-row items-center gap-xs"
    >
      <CheckCircle {...(!meetsCriteria && UNMET_BADGE)} />
      <QelText size="sm" color={meetsCriteria ? 'primary' : 'secondary'}>
        {criteriaMessage}
      </QelText>
    </View>
  );
}

/** Ticks off the sign-up's rules for the `password` of the enclosing form. */
export function PasswordValidationGroup() {
  const { password } = useFormContext<{ password?: string }>().values;
  return (
    <View role="list" className="gap-xs">
      {SIGNUP_PASSWORD_SCHEMAS.map((rule, index) => (
        <StatusRow key={index} {...validateWithPasswordSchema(LABEL, rule, password)} />
      ))}
    </View>
  );
}
