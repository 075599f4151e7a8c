namespace Vantrel.Game;

/// <summary>
/// The match that is being played, as it is kept on this machine until its result is: what it began with, and every answer
/// since. Played again with the same answers, it comes to where it stood.
/// </summary>
sealed class KeptMatch
{
    const string Beginning = "match_in_progress", Answers = "match_in_progress_answers";

    readonly IPreferences preferences;
    readonly MatchBeginning beginning;
    readonly MatchAnswers answers;

    KeptMatch(IPreferences preferences, MatchBeginning beginning, MatchAnswers answers) =>
        (this.preferences, this.beginning, this.answers) = (preferences, beginning, answers);

    public int MatchId => beginning.match_data.match.id;
    public string Opponent => beginning.match_data.match.away_team_name;

    /// <summary>How it stands, in words; empty before the first ball.</summary>
    public string Standing => answers.standing;

    /// <summary>The arguments of its scene.</summary>
    public Bundle Arguments => beginning.arguments;

    /// <summary>What has been answered so far, an answer an event.</summary>
    public IReadOnlyList<MatchAnswer> Answered => answers.given;

    /// <summary>The chance of the match: the same every time that it is played.</summary>
    public Dice Dice() => new((ulong)beginning.seed);

    /// <summary>Each time a new one, since playing changes it.</summary>
    public MatchViewPage Page() => Json.createFromJSON<MatchViewPage>(beginning.match_data.encodeToJSON());

    public static KeptMatch Begin(IPreferences preferences, int manager, Bundle arguments, MatchViewPage match_data, int seed)
    {
        var kept = new KeptMatch(preferences, new() { manager = manager, arguments = arguments, match_data = match_data, seed = seed }, new());
        preferences.setString(Beginning, kept.beginning.encodeToJSON());
        preferences.deleteKey(Answers);
        return kept;
    }

    /// <summary>The match that this manager has left unfinished, if there is one.</summary>
    public static KeptMatch? Find(IPreferences preferences, int manager) =>
        Json.tryFromJSON<MatchBeginning>(preferences.getString(Beginning)) is { } beginning && beginning.manager == manager
            ? new(preferences, beginning, Json.tryFromJSON<MatchAnswers>(preferences.getString(Answers)) ?? new())
            : null;

    public void Add(MatchAnswer answer, string standing)
    {
        answers.given.Add(answer);
        answers.standing = standing;
        preferences.setString(Answers, answers.encodeToJSON());
    }

    public void Forget()
    {
        preferences.deleteKey(Beginning);
        preferences.deleteKey(Answers);
    }

    sealed class MatchBeginning
    {
        public int manager, seed;
        public Bundle arguments = new();
        public MatchViewPage match_data = new();
    }

    sealed class MatchAnswers
    {
        public string standing = "";
        public List<MatchAnswer> given = [];
    }
}

/// <summary>What followed an event: the manager's decision, if he was asked, and how he has his team play from then on.</summary>
sealed class MatchAnswer
{
    public Bundle? decision;
    public int aggression;

    /// <summary>The elixir was used before the next ball.</summary>
    public bool elixir;

    /// <summary>The wheel of a roulette match is left alone.</summary>
    public bool automatic;
}
