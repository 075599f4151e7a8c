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
    public static Topic Recognise(string text, bool duringMatch = false)
    {
        bool isQuestion = text.Contains('?');
        if (!isQuestion && Thanks().IsMatch(text))
            return Topic.Thanks;
        if (!isQuestion && Luck().IsMatch(text))
            return Topic.Luck;
        if (!isQuestion && Greeting().IsMatch(text))
            return Topic.Greeting;
        if (Praise().IsMatch(text))
            return Topic.Praise;
        if (League().IsMatch(text))
            return Topic.League;
        if (!duringMatch && Match().IsMatch(text))
            return Topic.Match;
        if (!duringMatch && Player().IsMatch(text))
            return Topic.Player;
        if (Farewell().IsMatch(text))
            return Topic.Farewell;
        return isQuestion ? Topic.Question : Topic.Anything;
    }

    const RegexOptions IgnoreCase = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    [GeneratedRegex(@"\b(thanks?|thank you|cheers|thx)\b", IgnoreCase)]
    private static partial Regex Thanks();

    [GeneratedRegex(@"\b(good|best of) luck\b", IgnoreCase)]
    private static partial Regex Luck();

    [GeneratedRegex(@"^\W*(hi|hello|hey|hiya|good (morning|evening|day)|greetings)\b", IgnoreCase)]
    private static partial Regex Greeting();

    [GeneratedRegex(
        @"\b(well (played|done|bowled|batted)|congrat\w*|(good|great|nice|what a) (match|game|win|team|side|innings|shot|catch))\b",
        IgnoreCase
    )]
    private static partial Regex Praise();

    [GeneratedRegex(@"\b(league|season|title|table|champions?|trophy|promot\w*|relegat\w*)\b", IgnoreCase)]
    private static partial Regex League();

    [GeneratedRegex(
        @"\b(let'?s|want|fancy|up for|how about|(can|could|shall|will|would) (we|you))\b.*\b(match|play|game)\b|\b(friendly|challenge|rematch)\b",
        IgnoreCase
    )]
    private static partial Regex Match();

    [GeneratedRegex(@"\b(player|buy|sell|sale|auction|batsman|bowler|keeper|squad|price)\b", IgnoreCase)]
    private static partial Regex Player();

    [GeneratedRegex(@"\b(bye|goodbye|see you|good night|later)\b", IgnoreCase)]
    private static partial Regex Farewell();
}

/// <summary>
/// The phrases of computer managers, for each personality. Words in braces are replaced by facts from
/// <see cref="SmallTalk"/>.
/// </summary>
static partial class Phrases
{
    public static IReadOnlyList<string> GetPhrases(Personality personality, Topic topic)
    {
        var phrasesByTopic = personality switch
        {
            Personality.Warm => warm,
            Personality.Dry => dry,
            Personality.Proud => proud,
            _ => eager,
        };
        return phrasesByTopic[topic];
    }

    /// <summary>Returns the phrases whose gaps can all be filled with the given facts.</summary>
    public static List<string> GetPhrases(Personality personality, Topic topic, Dictionary<string, string> facts) =>
        [.. GetPhrases(personality, topic).Where(phrase => CanFill(phrase, facts))];

    static bool CanFill(string phrase, Dictionary<string, string> facts) =>
        Gap().Matches(phrase).All(gap => facts.ContainsKey(gap.Groups[1].Value));

    public static string Fill(string phrase, Dictionary<string, string> facts) =>
        Gap().Replace(phrase, gap => facts[gap.Groups[1].Value]);

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Gap();
}
