namespace Vantrel.Server;

sealed class LeagueMatch : Entity
{
    public int LeagueId, Season;

    /// <summary>From 0; a round is one match of every club.</summary>
    public int Round;
    public int HomeId, AwayId;

    /// <summary>A live match is already decided, but nobody may know yet.</summary>
    public string Status = MatchStatus.Future;

    /// <summary><see cref="Match.NoTeam"/> for a tie.</summary>
    public int WinnerId;
    public string Result = "";
    public Score Home = new(), Away = new();
    public string ManOfTheMatch = "";

    public int Tickets;
    public bool IsKitOpened;

    public bool Has(int club_id) => HomeId == club_id || AwayId == club_id;

    public int OpponentOf(int club_id) => HomeId == club_id ? AwayId : HomeId;
}

sealed class Score
{
    public int Runs, Wickets, Balls;
}

/// <summary>The cards of a league match, under the match's own id. Kept while it is live, and for managers to look back.</summary>
sealed class Scorecard : Entity
{
    public MatchInning First = new(), Second = new();
}
