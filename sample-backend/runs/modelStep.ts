/** What a developer sees of the model's work on one answer. */
export const modelStep = (question: string, texts: readonly string[], sourceToolCallId?: string) => ({
  stepIndex: 0,
  ...(sourceToolCallId && { sourceToolCallId }),
  modelId: 'sample-master-1',
  skuKey: 'sample',
  latencyMs: 812,
  usage: {
    tokensIn: 1204,
    tokensOut: texts.join('').length,
    tokensCacheRead: 960,
    tokensCacheWrite: 0,
  },
  request: {
    systemSections: [{ tier: 'tier2', label: '岑老师', content: '你是岑老师，说话温和，不下断语。' }],
    tools: [{ name: 'knowledge.search', kind: 'read', inputSchema: { type: 'object' } }],
    history: [{ role: 'assistant', content: [{ type: 'text', text: '慢慢来。' }] }],
    userMessage: question,
  },
  response: { stopReason: 'end_turn', content: texts.join('\n\n'), toolCalls: [] },
})
