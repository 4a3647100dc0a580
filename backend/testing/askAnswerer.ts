import { answer } from '../assistant/answerer/answer.ts';
import { listNames } from '../assistant/tools/lookUpName.ts';
import { tools } from '../assistant/tools/tools.ts';
import type { RunTool } from '../assistant/types.ts';
import type { Scope } from '../frame/context.ts';

type Value = string | number | boolean | undefined;

interface Call {
  name: string;
  args: Record<string, Value | Value[]>;
}

/** Asks one question after the other in one thread, and gives the last answer with the tools that it called. */
export async function askAnswerer(scope: Scope, ...texts: string[]) {
  const questions: { text: string; answer?: string }[] = [];
  const calls: Call[] = [];
  const runTool: RunTool = async (name, args, isQuiet) => {
    const tool = tools.find((each) => each.name === name);
    if (!tool) throw new Error(`There is no tool ${name}`);
    expect(tool.describe(args).title).toMatch(/\w/);
    if (!isQuiet) calls.push({ name, args: args as Call['args'] });
    return tool.run(scope, args);
  };
  for (const text of texts) {
    calls.length = 0;
    const question: (typeof questions)[number] = { text };
    questions.push(question);
    const { content } = await answer(
      { questions },
      {
        runTool,
        write: () => {},
        signal: new AbortController().signal,
        today: scope.today(),
        listNames: () => listNames(scope),
      },
    );
    question.answer = content;
  }
  return { content: questions.at(-1)?.answer ?? '', calls };
}
