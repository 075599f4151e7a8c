using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>The records and the history of a club, stored under the club's ID.</summary>
sealed class ClubBook : Entity
{
    // best first
    public List<ClubRecord> Fifties = [];
    public List<ClubRecord> Hundreds = [];
    public List<ClubRecord> Scores = [];
    public List<ClubRecord> WinsByRuns = [];
    public List<ClubRecord> WinsByBalls = [];
    public List<ClubRecord> Crowds = [];

    /// <summary>All records that were set in matches.</summary>
    public IEnumerable<ClubRecord> Records =>
        [.. Fifties, .. Hundreds, .. Scores, .. WinsByRuns, .. WinsByBalls, .. Crowds];

    /// <summary>Great former players, with their career statistics for the club.</summary>
    public List<FormerPlayer> Greats = [];

    /// <summary>The results of the club's earlier seasons, latest last.</summary>
    public List<SeasonRecord> Seasons = [];

    /// <summary>The codes of the trophies that the club has won outside the leagues, latest last.</summary>
    public List<string> Trophies = [];

    /// <summary>The cups outside the leagues in which the club came first or second, latest last.</summary>
    public List<CupRecord> Cups = [];

    /// <summary>The club's transfers in the previous season and in this one.</summary>
    [JsonPropertyName("Trades")]
    public List<SeasonTransfers> Transfers = [];

    /// <summary>The most money that the club has ever had.</summary>
    public long MostMoney;
}

/// <summary>A record that was set in a match.</summary>
sealed class ClubRecord
{
    public int Total,
        Season,
        MatchId;
    public string Opponent = "";

    /// <summary>0 for a record of the whole team.</summary>
    public int PlayerId;
    public string Player = "";
}

/// <summary>A cup in which the club came first or second.</summary>
sealed class CupRecord
{
    public int Season,
        Place;

    /// <summary>The cup's name, as shown to managers.</summary>
    public string Cup = "";
}

/// <summary>The number of players that a club sold and bought in a season, and the total prices.</summary>
[StoredAs("Trade")]
sealed class SeasonTransfers
{
    public int Season,
        Sold,
        Bought;
    public long Earned,
        Spent;
}

sealed class FormerPlayer
{
    public int PlayerId;
    public string Name = "";
    public Figures Figures = new();
}

/// <summary>A club's results in one season.</summary>
sealed class SeasonRecord
{
    /// <summary>0 for seasons that ended before these were recorded.</summary>
    public int Division,
        Place;

    /// <summary>
    /// The place in the playoffs for the league's cup, or <see cref="NotInCup"/>. 0 for seasons that ended before this
    /// was recorded.
    /// </summary>
    public int CupPlace;
    public const int NotInCup = -1;
    public int Season,
        HomeWon,
        HomeLost,
        HomeTied,
        AwayWon,
        AwayLost,
        AwayTied;

    public void Add(ClubMatch match, int clubId)
    {
        bool hasWon = match.WinnerId == clubId;
        bool isTied = match.WinnerId == Match.NoTeam;
        if (match.HomeId == clubId)
        {
            if (hasWon)
                HomeWon++;
            else if (isTied)
                HomeTied++;
            else
                HomeLost++;
        }
        else
        {
            if (hasWon)
                AwayWon++;
            else if (isTied)
                AwayTied++;
            else
                AwayLost++;
        }
    }
}

sealed partial class World
{
    public Table<ClubBook> ClubBooks => field ??= Table<ClubBook>();
}
