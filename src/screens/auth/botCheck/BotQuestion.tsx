/*
 * Asks the person a question from the server and passes on the token that a right answer earns.
 * BotQuestion holds the load state, which is either a marker word or the question itself, and
 * fetches once on mount. AnswerForm sends the answer with the question's id. On failure it calls
 * back into the same fetch, so a new question replaces the old one while the form stays mounted.
 */
import { useEffect, useRef, useState } from 'react';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { StepPage } from '@/components/pages/StepPage';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { api } from '@/lib/rest/api';
import { getBotCheckApi } from '@/lib/rest/signedOutApi';
import { useFormFieldFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { SignupButton } from '../components/SignupButton';
import { SignupFormButton } from '../components/SignupFormButton';

const botCheckApi = getBotCheckApi(api);

type Question = { id: string; question: string };
type Values = { answer: string };
type Props = { onPass: (captchaToken: string) => void };

function AnswerForm({
  question: { id, question },
  onPass,
  onMiss,
}: Props & { question: Question; onMiss: () => unknown }) {
  // The ref serves twice: for focus when the page appears, and for emptying the form after a miss.
  const form = useFormFieldFocusOnAppear<Values>('answer');
  const isOpen = useRef(true);
  useEffect(() => {
    // Set again on mount, because React's strict mode runs the cleanup and then the effect once
    // more on the same ref.
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);

  async function submit({ answer }: Values) {
    try {
      const { captcha_token } = await botCheckApi.answer({ id, answer });
      // The page may have been left while the answer was on its way. The token is then dropped, so
      // onPass does not run for a page that is gone.
      if (isOpen.current) onPass(captcha_token);
    } catch (error) {
      // This waits for the next question before the field is emptied. It cannot throw, since a
      // failed load ends as 'failed'. That state removes this form, hence the optional call on the
      // ref below.
      await onMiss();
      form.current?.resetForm();
      alertUnlessRefused(error);
    }
  }

  return (
    <Form ref={form} initialValues={{ answer: '' }} onSubmit={submit} className="gap-default">
      <FieldGroup>
        <Field.Text
          {...STACKED_FIELD}
          name="answer"
          label={question}
          placeholder="Your answer"
          required
          keyboardType="number-pad"
          autoComplete="off"
        />
      </FieldGroup>
      <SignupFormButton title="Continue" />
    </Form>
  );
}

/** The server's own bot check: one question, and another after a wrong answer. */
export function BotQuestion({ onPass }: Props) {
  const [question, setQuestion] = useState<Question | 'loading' | 'failed'>('loading');

  const ask = () => botCheckApi.getQuestion().then(setQuestion, () => setQuestion('failed'));
  // `void` drops the promise, because an effect may return only a cleanup function or nothing.
  useEffect(() => void ask(), []);

  function retry() {
    // Unlike a miss, a retry goes back to the spinner, which takes the failure text and its button
    // away while the request runs.
    setQuestion('loading');
    void ask();
  }

  return (
    <StepPage
      title="One quick question"
      subtitle="There have been several tries to sign in. Please show us that you’re a person."
    >
      {question === 'loading' && <QelSpinner className="self-center" />}
      {question === 'failed' && (
        <>
          <QelText role="alert" color="danger" className="text-center">
            We couldn't load the question.
          </QelText>
          <SignupButton variant="default" onPress={retry}>
            Try again
          </SignupButton>
        </>
      )}
      {typeof question === 'object' && <AnswerForm question={question} onPass={onPass} onMiss={ask} />}
    </StepPage>
  );
}
