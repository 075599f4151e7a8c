namespace Vantrel.Game;

/// <summary>
/// The match that is being played. It stays on this machine until its result has been stored. It consists of the
/// initial data and of every answer given so far. Replaying the match with the same answers leads to the same point
/// again.
/// </summary>
sealed class SavedMatch
{
    const string StartKey = "match_in_progress";
    const string AnswersKey = "match_in_progress_answers";

    readonly IPreferences preferences;
    readonly MatchStart start;
    readonly Progress progress;

    SavedMatch(IPreferences preferences, MatchStart start, Progress progress)
    {
        this.preferences = preferences;
        this.start = start;
        this.progress = progress;
    }

    public int MatchId => start.MatchData.Match.Id;
    public string Opponent => start.MatchData.Match.AwayTeamName;

    /// <summary>The score at which the match would resume, as text. Empty before the first ball.</summary>
    public string ScoreText
    {
        get
        {
            var match = new CaptainedMatch(CopyMatchData());
            foreach (var answer in Answers)
                match.ReplayStep(answer);
            var innings = match.Match.GetCurrentInnings();
            bool hasBegun = innings.TotalBalls > 0 || innings.Number > 1;
            return hasBegun ? $"{innings.Score} after {Format.Overs(innings.TotalBalls)} overs" : "";
        }
    }

    public ToMatchScene Route => (ToMatchScene)Routes.Create("MatchScene", start.Arguments);

    /// <summary>The answers given so far, one for each event.</summary>
    public IReadOnlyList<MatchAnswer> Answers => progress.Given;

    /// <summary>
    /// Returns the commentary on the event with the given index, or an empty string if none was stored. The commentary
    /// is stored because it depends on which fielders were shown, and a replay might show different ones.
    /// </summary>
    public string CommentaryOf(int answerIndex) => progress.Words.ElementAtOrDefault(answerIndex) ?? "";

    /// <summary>The match's initial data. Returns a new copy each time, since playing changes it.</summary>
    public MatchViewPage CopyMatchData() => Json.CreateFromJson<MatchViewPage>(start.MatchData.EncodeToJson());

    public static SavedMatch Create(
        IPreferences preferences,
        int managerId,
        ToMatchScene route,
        MatchViewPage matchData
    )
    {
        var start = new MatchStart
        {
            Manager = managerId,
            Arguments = Routes.ArgumentsOf(route),
            MatchData = matchData,
        };
        string json = start.EncodeToJson();
        preferences.SetString(StartKey, json);
        preferences.DeleteKey(AnswersKey);
        // a copy, since playing the match changes its data
        var startCopy = Json.CreateFromJson<MatchStart>(json);
        return new(preferences, startCopy, new());
    }

    /// <summary>
    /// The match that the given manager has left unfinished. Null if there is none, or if it needs another version of
    /// the match engine.
    /// </summary>
    public static SavedMatch? Find(IPreferences preferences, int managerId)
    {
        var start = Json.TryFromJson<MatchStart>(preferences.GetString(StartKey));
        if (start == null || start.Manager != managerId || start.MatchData.EngineVersion != CaptainedMatch.Version)
            return null;
        var progress = Json.TryFromJson<Progress>(preferences.GetString(AnswersKey));
        return new(preferences, start, progress ?? new());
    }

    public void Add(MatchAnswer answer, string commentary)
    {
        // an event that was interrupted has an answer, but no commentary
        while (progress.Words.Count < progress.Given.Count)
            progress.Words.Add("");
        progress.Given.Add(answer);
        progress.Words.Add(commentary);
        Write(progress);
    }

    /// <summary>
    /// Stores an answer while the manager watches its outcome, so that the answer counts even if the match is
    /// interrupted. <see cref="Add"/> has to be called afterwards.
    /// </summary>
    public void AddPending(MatchAnswer answer) =>
        Write(new() { Given = [.. progress.Given, answer], Words = progress.Words });

    void Write(Progress progress) => preferences.SetString(AnswersKey, progress.EncodeToJson(brief: true));

    public void Delete()
    {
        preferences.DeleteKey(StartKey);
        preferences.DeleteKey(AnswersKey);
    }

    sealed class MatchStart
    {
        public int Manager;
        public NamedValues Arguments = new();
        public MatchViewPage MatchData = new();
    }

    sealed class Progress
    {
        public List<MatchAnswer> Given = [];
        public List<string> Words = [];
    }
}
