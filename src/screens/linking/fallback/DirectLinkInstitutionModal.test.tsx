/*
 * Checks the modal that a link opens, from the provider's word in the link to that provider's
 * screen or to a dead end. The tests render it with prepared answers for the institution query and
 * for Finicity's connect address. They then look at which screens were opened, which requests went
 * out and what the modal says.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Mobile_DirectLinkInstitutionModalDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { makeInstitution } from '../linking.fixtures';
import { CREATE_FINICITY_CONNECT_URL_MUTATION } from '../finicity/documents';
import { DirectLinkInstitutionModal } from './DirectLinkInstitutionModal';

const render = (dataProvider: string, institution: ReturnType<typeof makeInstitution> | null) =>
  renderWithApp(<DirectLinkInstitutionModal dataProvider={dataProvider} institutionId="fin_4" />, {
    answers: [
      answer(Mobile_DirectLinkInstitutionModalDocument, { institution }),
      answer(CREATE_FINICITY_CONNECT_URL_MUTATION, {
        createFinicityConnectUrl: { url: 'http://127.0.0.1:8000/stand-in-bank/finicity', errors: null },
      }),
    ],
  });

test('a link opens the provider that it names', async () => {
  const { opened, requestsOf } = await render('finicity', makeInstitution({ finicityInstitutionId: 'fin_4' }));
  await waitFor(() => expect(opened.map(({ routeName }) => routeName)).toEqual(['FinicityConnectScreen']));
  // The word 'finicity' decides that the id travels as finicityId and not as plaidId or mxId.
  expect(requestsOf(Mobile_DirectLinkInstitutionModalDocument)).toEqual([{ finicityId: 'fin_4' }]);
  expect(screen.getByText('Connecting with FINICITY')).toBeOnTheScreen();
});

// 'FINICITY' finds nothing because case counts, and 'toString' because inherited names don't;
// neither sends a query. 'finicity' is a known word, so it asks once, gets null and ends at the
// same message.
test.each(['FINICITY', 'toString', 'finicity'])('"%s" that leads nowhere says so, and can be left', async (word) => {
  const { close, requestsOf } = await render(word, null);
  await fireEvent.press(await screen.findByText('Close'));
  expect(close).toHaveBeenCalled();
  expect(requestsOf(Mobile_DirectLinkInstitutionModalDocument)).toHaveLength(word === 'finicity' ? 1 : 0);
});
