namespace Vantrel.Game;

/// <summary>
/// Gym sessions that the server hasn't confirmed yet. They outlast the program, and the server knows a report that it has
/// had already: none is lost, and none counts twice.
/// </summary>
sealed class GymTally(GameManager game)
{
    const string Key = "gym_sessions";

    string Owner => $"{Key}_{game.Manager.UserId}";

    public bool IsEmpty => Read($"{Owner}_sent").Count == 0 && Read($"{Owner}_new").Count == 0;

    public void Add(int playerId)
    {
        var sessions = Read($"{Owner}_new");
        sessions[playerId] = sessions.GetValueOrDefault(playerId) + 1;
        Write($"{Owner}_new", sessions);
    }

    /// <summary>What is on its way stays as it is until it has arrived; what comes meanwhile waits for the next report.</summary>
    /// <returns>What the server has answered to the last report; null: there was nothing to report, or it couldn't be reached.</returns>
    public async Task<ResponseDataModel?> Send()
    {
        ResponseDataModel? heard = null;
        while (true)
        {
            var sessions = Read($"{Owner}_sent");
            if (sessions.Count == 0)
            {
                sessions = Read($"{Owner}_new");
                if (sessions.Count == 0) return heard;
                Write($"{Owner}_sent", sessions);
                Write($"{Owner}_new", []);
                // drawn, so that no other machine's report has the same
                game.Preferences.SetInt($"{Owner}_number", game.Dice.Between(1, int.MaxValue));
            }
            int number = game.Preferences.GetInt($"{Owner}_number");
            var address = ApiHelper.UseGymSlots(sessions, number);
            var answer = await game.Screen!.Result(game.Server.Send(address));
            if (!answer.Ok) return null;
            heard = game.Server.Read(address, answer);
            game.Frame?.LookAfterDeed();
            // a report that went out twice has two answers, and the next may be on its way when the second comes
            if (number == game.Preferences.GetInt($"{Owner}_number")) Write($"{Owner}_sent", []);
        }
    }

    Dictionary<int, int> Read(string key) => game.Preferences.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(entry => entry.Split(':')).ToDictionary(entry => int.Parse(entry[0]), entry => int.Parse(entry[1]));

    void Write(string key, Dictionary<int, int> sessions) =>
        game.Preferences.SetString(key, string.Join(' ', sessions.Select(entry => $"{entry.Key}:{entry.Value}")));
}
