namespace Vantrel.Server;

/// <summary>
/// Keeps the latest answers. If one is lost on its way, and the manager tries again, the game gets the same answer, and
/// nothing is bought or done twice.
/// </summary>
sealed class RecentAnswers
{
    const int Capacity = 200;

    readonly OrderedDictionary<string, Lazy<Task<ReadOnlyMemory<byte>>>> answers = [];

    /// <param name="key">The request's <see cref="ApiHelper.IdempotencyKey"/>, or empty if it has none.</param>
    public Task<ReadOnlyMemory<byte>> GetOrCreate(string key, Func<Task<ReadOnlyMemory<byte>>> create)
    {
        if (key == "")
            return create();
        Lazy<Task<ReadOnlyMemory<byte>>>? answer;
        lock (answers)
            if (!answers.TryGetValue(key, out answer))
            {
                if (answers.Count == Capacity)
                    answers.RemoveAt(0);
                answer = new(create);
                answers.Add(key, answer);
            }
        return answer.Value;
    }
}
