using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>A match that the server plays between two clubs, in a league or elsewhere.</summary>
[StoredAs("LeagueMatch")]
sealed class ClubMatch : Entity
{
    /// <summary>The name of the match's <see cref="ClubMatchKind"/>.</summary>
    public string Kind = LeagueMatches.Kind;

    /// <summary>0 for a match outside the leagues.</summary>
    public int LeagueId;
    public int Season;

    /// <summary>The index of the round, from 0. The playoffs follow the regular rounds.</summary>
    public int Round;

    /// <summary>When the match begins, in world time.</summary>
    public long StartsAt;
    public int HomeId,
        AwayId;

    /// <summary>
    /// The ID of the league whose all-stars are the away side, and are represented by the away club. 0 if that club's
    /// own team plays.
    /// </summary>
    [JsonPropertyName("AllStarsOf")]
    public int AllStarLeagueId;

    /// <summary>The player IDs of the all-stars, as they were when the match was arranged.</summary>
    public List<int> AllStarIds = [];

    /// <summary>The ID of the <see cref="ClubChallenge"/> that led to the match, or 0 if there was none.</summary>
    public int ChallengeId;

    /// <summary>
    /// The ID of the first match in the same series. All matches of a series share a chat. 0 if the match belongs to no
    /// series.
    /// </summary>
    [JsonPropertyName("FirstOfSeries")]
    public int SeriesId;

    /// <summary>
    /// The ID of the lost match that this one avenges. Winning earns the victory kit that was missed then. 0 if there
    /// is none to earn.
    /// </summary>
    public int AvengedId;

    /// <summary>
    /// The ID of the <see cref="CupTie"/> to which the match belongs, alone or with others. 0 for a match outside the
    /// cups.
    /// </summary>
    public int TieId;

    /// <summary>
    /// The pitch on which the managers have agreed: either the ID of one of the <see cref="Pitches"/>, or a custom
    /// pitch for this match. If neither is set, the match is played on the home side's usual pitch.
    /// </summary>
    public int PitchId;
    public CustomPitch? OwnPitch;

    public string Status = MatchStatus.Future;

    /// <summary>
    /// The ID of the winning club, <see cref="Match.NoTeam"/> for a tie, or 0 until the match has ended.
    /// </summary>
    public int WinnerId;
    public string Result = "";
    public Score Home = new();
    public Score Away = new();

    [JsonPropertyName("ManOfTheMatchId")]
    public int PlayerOfTheMatchId;

    [JsonPropertyName("ManOfTheMatch")]
    public string PlayerOfTheMatch = "";

    public int Tickets;

    /// <summary>
    /// The number of seats at the ground when the match began. 0 for old matches that were stored without it.
    /// </summary>
    public int Seats;

    /// <summary>The winner's prize money.</summary>
    public int Prize;
    public bool IsKitOpened;

    public IReadOnlyList<int> ClubIds => [HomeId, AwayId];

    public long EndsAt => StartsAt + ClubLeague.MatchLength;

    public bool IsInLeague => LeagueId != 0;

    public bool IsCalledOff => Result == Match.CalledOff;

    bool IsAgainstAllStars => AllStarLeagueId != 0;

    /// <summary>
    /// Whether a club's own team plays in this match. A club that only represents all-stars doesn't count.
    /// </summary>
    public bool Has(int clubId) => HomeId == clubId || AwayId == clubId && !IsAgainstAllStars;

    public Score ScoreOf(int clubId) => HomeId == clubId ? Home : Away;

    public int OpponentOf(int clubId) => HomeId == clubId ? AwayId : HomeId;

    /// <summary>
    /// Whether a club has lost this match to another club. All-stars don't count, as they can't be challenged to a
    /// rematch.
    /// </summary>
    public bool IsLostBy(int clubId) =>
        Status == MatchStatus.Ended && Has(clubId) && !IsAgainstAllStars && WinnerId == OpponentOf(clubId);

    /// <summary>The ID of the club that advances in a knockout. After a tie, this is the home side.</summary>
    public int KnockoutWinnerId => WinnerId == Match.NoTeam ? HomeId : WinnerId;

    public int KnockoutLoserId => OpponentOf(KnockoutWinnerId);
}

/// <summary>A side's score in a match, and what its manager has earned.</summary>
sealed class Score
{
    public int Runs,
        Wickets,
        Balls;

    /// <summary>The percentage by which the manager's preparation has made the players stronger.</summary>
    public int Preparation;

    /// <summary>
    /// The manager's gains from a challenge match. Money and Glintcoins are negative if a stake was lost.
    /// </summary>
    public int Money,
        Glintcoins,
        Reputation;

    /// <summary>The manager's progress towards achievements in this match.</summary>
    public List<AchievementProgress> Achievements = [];
}

sealed partial class World
{
    public Table<ClubMatch> Matches => field ??= Table<ClubMatch>();
    Index<int, ClubMatch> HomeMatchesOf => field ??= Matches.IndexBy(match => match.HomeId);
    Index<int, ClubMatch> AwayMatchesOf => field ??= Matches.IndexBy(match => match.AwayId);

    /// <summary>The matches of each league, by league ID, in all seasons that are kept.</summary>
    public Index<int, ClubMatch> MatchesIn => field ??= Matches.IndexBy(match => match.LeagueId);

    /// <summary>The planned and live matches outside the leagues (key true).</summary>
    public Index<bool, ClubMatch> ArrangedMatches =>
        field ??= Matches.IndexBy(match => !match.IsInLeague && match.Status != MatchStatus.Ended);

    /// <summary>
    /// All matches of a club, at home and away. Matches in which it only represents all-stars are left out.
    /// </summary>
    public List<ClubMatch> MatchesOf(int clubId) =>
        [.. HomeMatchesOf[clubId], .. AwayMatchesOf[clubId].Where(match => match.Has(clubId))];

    /// <summary>The future matches of a club, the next one first.</summary>
    public IEnumerable<ClubMatch> MatchesAheadOf(int clubId) =>
        MatchesOf(clubId).Where(match => match.Status == MatchStatus.Future).OrderBy(match => match.StartsAt);

    /// <summary>The finished matches of a club, latest first. Those of old seasons are deleted.</summary>
    public IEnumerable<ClubMatch> MatchesPlayedBy(int clubId) =>
        MatchesOf(clubId).Where(match => match.Status == MatchStatus.Ended).OrderByDescending(match => match.StartsAt);

    /// <summary>
    /// The next match of a club's first team: the next one in its league, or else any other. Null if none is planned.
    /// </summary>
    public ClubMatch? NextMatchOf(Club club)
    {
        var matches = MatchesAheadOf(club.Id).Where(match => ClubMatches.KindOf(match).HasLineups).ToList();
        return matches.Find(match => match.IsInLeague) ?? matches.FirstOrDefault();
    }
}
