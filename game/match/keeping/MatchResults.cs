/*
 * Turns a finished match into an enciphered report and keeps it in the preferences until it is
 * removed. The results of all managers share one JSON text, which is read anew for each call and
 * written back whole after each change. Callers therefore hold objects that are separate from the
 * stored ones, and a result is recognized by its match and manager.
 */
namespace Vantrel.Game;

/// <summary>The result of a match on its way to the server, enciphered.</summary>
sealed class MatchResult
{
    public int manager, match_id;
    public string opponent = "", encrypted_data = "", encrypted_batting_positions = "", encrypted_bowling_positions = "";

    /// <summary>
    /// Enciphers all three texts once, so that each attempt to send the result carries the same
    /// ones.
    /// </summary>
    public static MatchResult Of(MatchViewPage page, int manager, ApiHelper.Encryption cipher)
    {
        var report = new MatchReport(page.match);
        return new()
        {
            manager = manager,
            match_id = page.match.id,
            opponent = page.match.away_team_name,
            encrypted_data = report.Result(page.quest_type, page.points_to_complete).Encipher(cipher),
            encrypted_batting_positions = report.EncryptedBattingPositions(cipher),
            encrypted_bowling_positions = report.EncryptedBowlingPositions(cipher),
        };
    }

    /// <summary>
    /// Carries only encrypted_data; the two texts of positions go into Form, so a request needs
    /// both.
    /// </summary>
    public Address Address => ApiHelper.endCaptainModeF5PoolMatch(match_id, encrypted_data);

    /// <summary>
    /// The field names are sent as the form's keys, so renaming a field changes the request.
    /// </summary>
    public IEnumerable<KeyValuePair<string, string>> Form =>
    [
        new(nameof(encrypted_batting_positions), encrypted_batting_positions),
        new(nameof(encrypted_bowling_positions), encrypted_bowling_positions),
    ];
}

/// <summary>The results that the server hasn't got yet. They outlive the program.</summary>
sealed class MatchResults(IPreferences preferences)
{
    const string Key = "match_results_to_send";

    public IReadOnlyList<MatchResult> Of(int manager) => Read().results.FindAll(result => result.manager == manager);

    public void Add(MatchResult result) => Change(results => results.Add(result));

    /// <summary>
    /// Compares ids, since Change has just read new objects. Duplicates of the match go too, while
    /// another manager's result of the same match stays.
    /// </summary>
    public void Remove(MatchResult result) => Change(results => results.RemoveAll(other => other.match_id == result.match_id && other.manager == result.manager));

    void Change(Action<List<MatchResult>> change)
    {
        var kept = Read();
        change(kept.results);
        if (kept.results.Count == 0) preferences.deleteKey(Key);
        else preferences.setString(Key, kept.encodeToJSON());
    }

    /// <summary>
    /// Without a text that yields a Kept, the list starts empty.
    /// </summary>
    Kept Read() => Json.tryFromJSON<Kept>(preferences.getString(Key)) ?? new();

    sealed class Kept
    {
        public List<MatchResult> results = [];
    }
}
