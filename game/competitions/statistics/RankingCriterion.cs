/*
 * Pairs each display name with the key that selects a ranking, and groups the pairs by what is
 * ranked. Of picks the group for a kind. RankedFigures compares the club and league keys as plain
 * strings, so a key changed only here would silently fall into its general arms.
 */
namespace Vantrel.Game;

/// <summary>A criterion by which a ranking can be ordered.</summary>
/// <param name="Key">The server's name for the criterion.</param>
public sealed record RankingCriterion(string Name, string Key)
{
    static readonly RankingCriterion[] clubs =
    [
        new("Strongest team: skill index", "top_tsi"),
        new("Top batting line-up", "top_batting_lineup"),
        new("Top bowling line-up", "top_bowling_lineup"),
        new("Top keepers", "top_keeper"),
        new("Top fielding side", "top_fielding_side"),
        new("Highest salaries", "top_salary"),
    ];
    /// <summary>
    /// Static fields are initialised in textual order, so this array must stay below clubs, whose
    /// entries it copies. Above it, clubs would still be null and the spread would throw.
    /// </summary>
    static readonly RankingCriterion[] clubsOfSameAge =
    [
        .. clubs,
        new("Largest stadium", "top_stadium"),
        new("Largest fan club", "top_fan_club"),
    ];
    /// <summary>
    /// Keys recur from the clubs' list under other names, so the records differ although their keys
    /// match.
    /// </summary>
    static readonly RankingCriterion[] leagues =
    [
        new("Strongest leagues: skill index", "top_tsi"),
        new("Costliest leagues", "top_salary"),
        new("Top batting leagues", "top_batting_lineup"),
        new("Top bowling leagues", "top_bowling_lineup"),
        new("Top keeper leagues", "top_keeper"),
        new("Top fielding leagues", "top_fielding_side"),
    ];
    static readonly RankingCriterion[] players =
    [
        new("Top batsmen", "Batsman"),
        new("Top bowlers", "Bowlers"),
        new("Top seamers", "Seamer"),
        new("Top spinners", "Spinner"),
    ];
    static readonly RankingCriterion[] managers =
    [
        new("Match wins", "match_win"),
        new("Player improvements", "player_level_pop"),
        new("Super mentors: managers helped", "invitee_level_up"),
        new("Players bought", "transfer"),
        new("Frequent visitors: days in a row", "CONTINUOUS_LOGIN_15_DAYS"),
        new("Forum post likes", "forum_like"),
        new("Most friends", "facebook_friends"),
    ];

    /// <summary>
    /// Returns the shared array itself, so callers must not change its elements. An unknown kind
    /// gives an empty array.
    /// </summary>
    public static RankingCriterion[] Of(RankingKind kind) =>
        kind switch
        {
            RankingKind.SameAge => clubsOfSameAge,
            RankingKind.Clubs => clubs,
            RankingKind.Leagues => leagues,
            RankingKind.Players => players,
            RankingKind.Managers => managers,
            _ => [],
        };
}
