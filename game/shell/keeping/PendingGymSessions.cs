namespace Vantrel.Game;

/// <summary>
/// Stores gym sessions until the server has confirmed them. They survive a restart of the program. The server
/// recognises a report that it has already received, so no session is lost or counted twice.
/// </summary>
sealed class PendingGymSessions(GameManager game)
{
    const string Key = "gym_sessions";

    string KeyPrefix => $"{Key}_{game.Manager.UserId}";

    public bool IsEmpty => Read($"{KeyPrefix}_sent").Count == 0 && Read($"{KeyPrefix}_new").Count == 0;

    public void Add(int playerId)
    {
        var sessions = Read($"{KeyPrefix}_new");
        sessions[playerId] = sessions.GetValueOrDefault(playerId) + 1;
        Write($"{KeyPrefix}_new", sessions);
    }

    /// <summary>
    /// Reports the sessions to the server. A report doesn't change until it has arrived. Sessions that are added in the
    /// meantime wait for the next report.
    /// </summary>
    /// <returns>The server's response to the last report. Null if there was nothing to report, or if the server
    /// couldn't be reached.</returns>
    public async Task<ApiResponse?> Send()
    {
        ApiResponse? lastResponse = null;
        while (true)
        {
            var sessions = Read($"{KeyPrefix}_sent");
            if (sessions.Count == 0)
            {
                sessions = Read($"{KeyPrefix}_new");
                if (sessions.Count == 0)
                    return lastResponse;
                Write($"{KeyPrefix}_sent", sessions);
                Write($"{KeyPrefix}_new", []);
                // random, so that a report from another machine doesn't have the same number
                game.Preferences.SetInt($"{KeyPrefix}_number", game.Dice.Next(1, int.MaxValue));
            }
            int number = game.Preferences.GetInt($"{KeyPrefix}_number");
            var request = ApiHelper.UseGymSlots(sessions, number);
            var answer = await game.Screen!.WaitFor(game.Server.Send(request));
            if (!answer.IsSuccess)
                return null;
            lastResponse = game.Server.Parse(request, answer);
            game.Frame?.RefreshAfterAction();
            // only clear the report that was answered: if it was sent twice, the next report may be on its way when the
            // second response arrives
            if (number == game.Preferences.GetInt($"{KeyPrefix}_number"))
                Write($"{KeyPrefix}_sent", []);
        }
    }

    Dictionary<int, int> Read(string key) =>
        game
            .Preferences.GetString(key)
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(entry => entry.Split(':'))
            .ToDictionary(entry => int.Parse(entry[0]), entry => int.Parse(entry[1]));

    void Write(string key, Dictionary<int, int> sessions) =>
        game.Preferences.SetString(key, string.Join(' ', sessions.Select(entry => $"{entry.Key}:{entry.Value}")));
}
