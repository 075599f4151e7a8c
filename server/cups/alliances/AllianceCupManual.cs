/*
 * Gives the manual its section on the Alliance Cup, as a title, a key, a place and pairs of
 * question and answer that the primary constructor hands to ManualSection. It has no logic of its
 * own: the rules of a match day are carried out by AllianceMatchDays, so a change of rules there
 * has to be carried over to the text here.
 */
namespace Vantrel.Server;

/// <summary>
/// Numbers in braces are read from constants and follow a change of them: with ExtraChallenges at
/// 2, the answer reads "Each alliance has 2 on a match day". Those written as words, such as the
/// groups of four or half the money for the losing finalists, have to be changed by hand.
/// </summary>
sealed class AllianceCupManual()
    : ManualSection(
        ManualTopic.AllianceCup,
        "The Alliance Cup",
        "alliance_cup",
        place: 126,
        (
            "Who plays?",
            $"{AllianceCup.AllianceCount} alliances of about the same strength in each cup. Everybody who is a member when a match day begins takes part in it, "
                + "at any level."
        ),
        (
            "What is a match day?",
            "It lasts a real day, but days when nobody plays don't count. Each club can challenge one from the other side, and the match is played at once. If "
                + "you win, your alliance gets a point, and the beaten club can't be challenged again that day."
        ),
        (
            "Who gets the extra challenges?",
            $"Each alliance has {AllianceMatchDays.ExtraChallenges} on a match day: first come, first served. Once you've used your own challenge, you can take "
                + "one of them, or all."
        ),
        (
            "Who should I challenge?",
            "A club that you can only just beat. Leave the easy ones to the weaker clubs in your alliance. You see how they bat and bowl before you choose."
        ),
        (
            "How can members help each other?",
            $"Each can lend up to {ClubRules.MaxLentPlayers} players for a match day, and each club can have one. In the league, they still play for their own "
                + "clubs."
        ),
        (
            "What if I have no time?",
            "The others play without you. Your club can still be challenged, and then plays with your line-up for the cup. Computer managers always use their "
                + "challenges."
        ),
        (
            "What can we win?",
            "After three days in groups of four come the semi-finals and the final. The winners get a trophy, and each of their clubs gets "
                + $"{LeaguePrizes.Reputation} reputation, and money that depends on its division. The losing finalists get half the money. Each challenge of "
                + $"your own that you win earns {AllianceLevels.ReputationPerWin} reputation."
        )
    );
