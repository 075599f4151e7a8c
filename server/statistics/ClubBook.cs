namespace Vantrel.Server;

/// <summary>What a club remembers of its league matches, under its own id.</summary>
sealed class ClubBook : Entity
{
    // the best stand first
    public List<ClubRecord> Fifties = [], Hundreds = [], Scores = [], WinsByRuns = [], WinsByBalls = [], Crowds = [];

    /// <summary>All that was done in matches.</summary>
    public IEnumerable<ClubRecord> Records => [.. Fifties, .. Hundreds, .. Scores, .. WinsByRuns, .. WinsByBalls, .. Crowds];

    /// <summary>Great players who are gone, with all that they have done for the club.</summary>
    public List<FormerPlayer> Greats = [];

    /// <summary>How its earlier seasons have ended, the latest last.</summary>
    public List<SeasonRecord> Seasons = [];

    /// <summary>The codes of the trophies that it has won outside the leagues, the latest last.</summary>
    public List<string> Trophies = [];

    /// <summary>When it has won cups outside the leagues, or come second, the latest last.</summary>
    public List<CupRecord> Cups = [];

    /// <summary>What it has done on the market in this season and the last, the latest last.</summary>
    public List<Trade> Trades = [];

    /// <summary>The most money that it ever had.</summary>
    public long MostMoney;

    /// <summary>What the club was worth at the end of the last day; 0: nobody has counted yet.</summary>
    public long LastWorth;
}

/// <summary>Something that was done in a match.</summary>
sealed class ClubRecord
{
    public int Total, Season, MatchId;
    public string Opponent = "";

    /// <summary>0 for what the whole club has done.</summary>
    public int PlayerId;
    public string Player = "";
}

/// <summary>A cup in which it came first or second.</summary>
sealed class CupRecord
{
    public int Season, Place;

    /// <summary>As managers call it.</summary>
    public string Cup = "";
}

/// <summary>Players sold and bought in a season, and for how much.</summary>
sealed class Trade
{
    public int Season, Sold, Bought;
    public long Earned, Spent;
}

sealed class FormerPlayer
{
    public int PlayerId;
    public string Name = "";
    public Figures Figures = new();
}

/// <summary>Results of a season, at home and away.</summary>
sealed class SeasonRecord
{
    /// <summary>0 for seasons that ended before these were kept.</summary>
    public int Division, Place;

    /// <summary>The place in the playoffs for the league's cup, or <see cref="NotInCup"/>; 0 for seasons that ended before these were kept.</summary>
    public int CupPlace;
    public const int NotInCup = -1;
    public int Season, HomeWon, HomeLost, HomeTied, AwayWon, AwayLost, AwayTied;

    public void Add(LeagueMatch match, int clubId)
    {
        bool isHome = match.HomeId == clubId;
        if (match.WinnerId == clubId) _ = isHome ? HomeWon++ : AwayWon++;
        else if (match.WinnerId == Match.NoTeam) _ = isHome ? HomeTied++ : AwayTied++;
        else _ = isHome ? HomeLost++ : AwayLost++;
    }
}

sealed partial class World
{
    public Table<ClubBook> ClubBooks => field ??= Table<ClubBook>();
}
