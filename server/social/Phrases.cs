using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>
/// The subject of a chat message. The names are stored with planned messages, so they must not be changed.
/// </summary>
enum Topic
{
    Greeting,
    Luck,
    Thanks,
    Praise,
    League,
    Match,
    Player,
    Question,
    Farewell,
    Anything,
    Befriended,
    Gift,
    Points,
    Won,
    WonClosely,
    WonClearly,
    Lost,
    LostClosely,
    LostClearly,
    KnockedYouOut,
    KnockedOutByYou,
    Welcome,
    Alliance,
    AllianceMember,
    AllianceLevel,
    Borrowed,
    NobodyToLend,
    Press,
    NeedsKeeper,
    NeedsBowler,
    NeedsHelp,
}

static partial class Topics
{
    /// <summary>
    /// Finds the topic of a message by its words. If several topics fit, the first one is chosen. A question never
    /// counts as a greeting, because its writer expects more than a greeting in return.
    /// </summary>
    /// <param name="duringMatch">Whether the message was written during a match between the two managers. It is then
    /// never about arranging a match or trading players.</param>
    public static Topic Of(string text, bool duringMatch = false) =>
        !text.Contains('?') && Thanking().IsMatch(text) ? Topic.Thanks
        : !text.Contains('?') && Wishing().IsMatch(text) ? Topic.Luck
        : !text.Contains('?') && Greeting().IsMatch(text) ? Topic.Greeting
        : Praising().IsMatch(text) ? Topic.Praise
        : Competing().IsMatch(text) ? Topic.League
        : !duringMatch && Playing().IsMatch(text) ? Topic.Match
        : !duringMatch && Trading().IsMatch(text) ? Topic.Player
        : Leaving().IsMatch(text) ? Topic.Farewell
        : text.Contains('?') ? Topic.Question
        : Topic.Anything;

    const RegexOptions Loosely = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    [GeneratedRegex(@"\b(thanks?|thank you|cheers|thx)\b", Loosely)]
    private static partial Regex Thanking();

    [GeneratedRegex(@"\b(good|best of) luck\b", Loosely)]
    private static partial Regex Wishing();

    [GeneratedRegex(@"^\W*(hi|hello|hey|hiya|good (morning|evening|day)|greetings)\b", Loosely)]
    private static partial Regex Greeting();

    [GeneratedRegex(
        @"\b(well (played|done|bowled|batted)|congrat\w*|(good|great|nice|what a) (match|game|win|team|side|innings|shot|catch))\b",
        Loosely
    )]
    private static partial Regex Praising();

    [GeneratedRegex(@"\b(league|season|title|table|champions?|trophy|promot\w*|relegat\w*)\b", Loosely)]
    private static partial Regex Competing();

    [GeneratedRegex(
        @"\b(let'?s|want|fancy|up for|how about|(can|could|shall|will|would) (we|you))\b.*\b(match|play|game)\b|\b(friendly|challenge|rematch)\b",
        Loosely
    )]
    private static partial Regex Playing();

    [GeneratedRegex(@"\b(player|buy|sell|sale|auction|batsman|bowler|keeper|squad|price)\b", Loosely)]
    private static partial Regex Trading();

    [GeneratedRegex(@"\b(bye|goodbye|see you|good night|later)\b", Loosely)]
    private static partial Regex Leaving();
}

/// <summary>
/// The phrases of computer managers, for each personality. Words in braces are replaced by facts from
/// <see cref="SmallTalk"/>.
/// </summary>
static partial class Phrases
{
    public static IReadOnlyList<string> Of(Personality personality, Topic topic) =>
        (
            personality switch
            {
                Personality.Warm => warm,
                Personality.Dry => dry,
                Personality.Proud => proud,
                _ => eager,
            }
        )[topic];

    /// <summary>Returns the phrases whose gaps can all be filled with the given facts.</summary>
    public static List<string> Of(Personality personality, Topic topic, Dictionary<string, string> facts) =>
        [
            .. Of(personality, topic)
                .Where(phrase => Facts().Matches(phrase).All(fact => facts.ContainsKey(fact.Groups[1].Value))),
        ];

    public static string Fill(string phrase, Dictionary<string, string> facts) =>
        Facts().Replace(phrase, fact => facts[fact.Groups[1].Value]);

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Facts();
}
