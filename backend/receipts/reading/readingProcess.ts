import { answerServer } from './helperProcess.ts';
import { readPicture } from './readPicture.ts';

answerServer(readPicture);
