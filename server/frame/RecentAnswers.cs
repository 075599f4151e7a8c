namespace Vantrel.Server;

/// <summary>
/// Keeps the latest answers to requests that have changed something. If one is lost on its way, and the manager tries
/// again, the game gets the same answer, and nothing is bought or done twice.
/// </summary>
sealed class RecentAnswers
{
    /// <summary>Enough for the last minute, even while hundreds of managers play.</summary>
    const int Capacity = 2000;

    readonly OrderedDictionary<string, ApiResponse> answers = [];

    /// <param name="key">The request's <see cref="ApiHelper.IdempotencyKey"/>, or empty if it has none.</param>
    public ApiResponse? Find(string key) => answers.GetValueOrDefault(key);

    public void Add(string key, ApiResponse answer)
    {
        if (key == "")
            return;
        if (answers.Count == Capacity)
            answers.RemoveAt(0);
        answers[key] = answer;
    }
}
