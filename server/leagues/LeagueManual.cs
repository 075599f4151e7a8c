/*
 * Builds the manual's section about the leagues, as questions and answers that are handed to the
 * base constructor. The class has no methods of its own: all text is composed when an instance is
 * created, and stays as it is from then on. Many numbers are filled in from Qualifiers, Pyramid,
 * Playoffs, LeaguePrizes and LeaguePage, or from the static counts at the end of the class, so
 * they follow the rules of the game. Other facts are plain words, and have to be reworded by hand
 * when a rule changes.
 */
namespace Vantrel.Server;

/// <summary>
/// The answers are arguments of the base constructor, so they can use static members, but nothing
/// of the instance. The number of rounds is calculated: each club meets every other one twice, so a
/// league of 8 would play 2 * (8 - 1) = 14. Among the facts in plain words are the minutes between
/// matches, the seven divisions, the points for a win and a tie, the eleven all-stars and the half
/// hour for a victory kit. Longer answers are joined from several strings, and only those with a $
/// of their own fill in values in braces.
/// </summary>
sealed class LeagueManual()
    : ManualSection(
        ManualTopic.League,
        "The league",
        "the_league",
        place: 60,
        (
            "How do I join a league?",
            $"""
            Press "Join a league" at home. There are three steps:

            Qualifiers: {Qualifiers.ClubCount} new clubs, with a match every seven and a half minutes. The best {promotedFromQualifiers} go up.

            Division VIII: {Qualifiers.ClubCount} clubs again, with a match every quarter of an hour. The best {promotedToPyramid} go up, and the best {promotedOnNextTry} when you try again.

            Division VII: the lowest of the seven divisions where all the other clubs play. You join a league that's about as strong as you are. If you're too strong for this division, it's in a higher one.

            If you don't go up, you can try again at once.
            """
        ),
        (
            "My server didn't answer when I founded my club. What now?",
            "Play on: your own machine stands in for it. When your server is back, join a league. Your club then moves there with everything it has and "
                + "everything you've done. If that server doesn't sell Glintcoins, you can only bring as many as a club earns in its first few days, and only as "
                + "much as these would have bought. Your friends and messages, and the records of past matches, stay behind."
        ),
        (
            "I have a club on my own machine. Can it play on a friend's server?",
            "Yes. Start the game on that server, and press \"Bring my club\" on the first page. Your club starts in the qualifiers there. Your friends, your "
                + "messages, the records of past matches, and perhaps some Glintcoins stay behind. Until your club reaches leagues that pay as well as its old one, "
                + "it only pays its players as much as others there do, and your old sponsors cover the rest. The club on your machine stays as it is."
        ),
        (
            "Who are the all-stars?",
            "A league's best eleven players, by their figures this season. They're chosen afresh after each match, and you can test your team against them."
        ),
        (
            "When are league matches played?",
            $"Every quarter of an hour, and twice as often in the qualifiers and the playoffs. {Pyramid.ClubsPerLeague} clubs play each other twice, over "
                + $"{2 * (Pyramid.ClubsPerLeague - 1)} rounds; newcomers play {2 * (Qualifiers.ClubCount - 1)}. While others play on the same server, your club plays on "
                + "with the line-up you left. When nobody is there, the league waits."
        ),
        (
            "What are the playoffs?",
            $"After the last round, the top {Playoffs.ClubCount} in the table play for their league's cup. The first two can afford to lose once: the loser of "
                + $"their match meets the winner between the other two for the last place in the final. {Playoffs.TieRule}. In Division "
                + $"{Format.Roman(Pyramid.Divisions)}, the cup pays {Format.Money(LeaguePrizes.OfACup(Pyramid.Divisions))}, and more in higher divisions."
        ),
        (
            "How is the table calculated?",
            "A win earns two points, and a tie one. Clubs level on points are ranked by net run rate: the runs they score per over, minus those they concede."
        ),
        (
            "How do I get into a higher division?",
            "Top the table, or win the cup: both clubs go up when the season ends. If more places are free, as they often are in Divisions II to IV, the other "
                + $"clubs in the playoffs go up, too. The last {Pyramid.Movers} in each league go down, except in Division VII. On a server with hundreds of "
                + "managers, the first division may be too small for all cup winners."
        ),
        (
            "What happens if we go down?",
            "You keep your players, your money and your ground. Wins pay less in a lower division, and some fans drift away. But the clubs there are weaker: "
                + "come first or win the cup, and you go straight back up."
        ),
        (
            "Can I play in the same league as a friend?",
            $"Yes, in Division {Format.Roman(Pyramid.Divisions)}, where you can change leagues once a season, in the first {LeaguePage.SwitchRounds} rounds. "
                + "Search for your friend's league, and press \"Move here\" on its page. You take over from the lowest club there that a computer manager runs. If "
                + "there is none, another manager is asked to swap with you. You can only move to a much weaker league if another person there is your friend."
        ),
        (
            "What is a victory kit?",
            "Every league win earns one, with coach cards, money and sometimes a Glintcoin. It waits for you at home for half an hour, whatever you play in the "
                + "meantime. If you lose, ask for revenge within that time. If you win that match, you get the kit after all."
        )
    )
{
    // How many clubs go up from the qualifiers, for the first answer. It has to be static, as the
    // arguments of the base constructor can't read instance fields.
    static readonly int promotedFromQualifiers = ClubRules.GetPromotedCount(Qualifiers.EntryLevel);
    // The same for a club's first try in Division VIII. GetPromotedCount depends on the level, so
    // this count can differ from that of the qualifiers.
    static readonly int promotedToPyramid = ClubRules.GetPromotedCount(Qualifiers.SecondLevel);
    // For a club that tries Division VIII again. To the reader, this level is no further step: its
    // count stands in the same sentence as promotedToPyramid, which would need rewording if both
    // were equal.
    static readonly int promotedOnNextTry = ClubRules.GetPromotedCount(Qualifiers.LastLevel);
}
