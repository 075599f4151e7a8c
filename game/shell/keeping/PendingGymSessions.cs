namespace Vantrel.Game;

/// <summary>
/// Stores gym sessions until the server has confirmed them. They survive a restart of the program. The server
/// recognises a report that it has already received, so no session is lost or counted twice.
/// </summary>
sealed class PendingGymSessions(GameManager game)
{
    string KeyPrefix => $"gym_sessions_{game.Manager.UserId}";

    /// <summary>The key of the sessions in the current report, and the key of the report's number.</summary>
    string SentKey => $"{KeyPrefix}_sent";
    string NumberKey => $"{KeyPrefix}_number";

    /// <summary>The key of the sessions that wait for the next report.</summary>
    string NewKey => $"{KeyPrefix}_new";

    public bool IsEmpty => Read(SentKey).Count == 0 && Read(NewKey).Count == 0;

    public void Add(int playerId)
    {
        var sessions = Read(NewKey);
        sessions[playerId] = sessions.GetValueOrDefault(playerId) + 1;
        Write(NewKey, sessions);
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
            var sessions = GetOrCreateReport();
            if (sessions.Count == 0)
                return lastResponse;
            // each new report gets another number
            int number = game.Preferences.GetInt(NumberKey);
            var request = ApiHelper.UseGymSlots(sessions, number);
            var answer = await game.Screen!.WaitFor(game.Server.Send(request));
            if (!answer.IsSuccess)
                return null;
            lastResponse = game.Server.Parse(request, answer);
            game.Frame?.RefreshAfterAction();
            // only clear the report that was answered: if it was sent twice, the next report may be on its way when the
            // second response arrives
            if (number == game.Preferences.GetInt(NumberKey))
                Write(SentKey, []);
        }
    }

    /// <summary>
    /// Returns the sessions in the current report. If it has arrived, begins a new report with all sessions since then.
    /// </summary>
    Dictionary<int, int> GetOrCreateReport()
    {
        var sessions = Read(SentKey);
        if (sessions.Count > 0)
            return sessions;
        sessions = Read(NewKey);
        if (sessions.Count == 0)
            return sessions;
        Write(SentKey, sessions);
        Write(NewKey, []);
        // random, so that a report from another machine doesn't have the same number
        game.Preferences.SetInt(NumberKey, game.Dice.Next(1, int.MaxValue));
        return sessions;
    }

    /// <summary>Reads the number of sessions of each player, such as "7:2 11:1" for the players 7 and 11.</summary>
    Dictionary<int, int> Read(string key)
    {
        var sessions = new Dictionary<int, int>();
        foreach (string entry in game.Preferences.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = entry.Split(':');
            sessions.Add(int.Parse(parts[0]), int.Parse(parts[1]));
        }
        return sessions;
    }

    void Write(string key, Dictionary<int, int> sessions) =>
        game.Preferences.SetString(key, string.Join(' ', sessions.Select(entry => $"{entry.Key}:{entry.Value}")));
}
