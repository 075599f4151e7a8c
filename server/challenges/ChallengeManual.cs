/*
 * Explains to players, as questions and answers, how matches between managers work. It has no
 * logic of its own: the texts go straight to the base constructor. Fees and limits such as
 * Challenges.Fee are interpolated from the constants that the game rules use, so with a fee of 1
 * and 5 bets a day the text follows those values. Other rules are plain prose.
 */
namespace Vantrel.Server;

/// <summary>
/// When a rule changes, its prose here has to change by hand: "Division VII" mirrors the division
/// check in CanOnlyPlayFriendlies, and "much weaker" the threshold in IsWinCounted, where a club of
/// strength 100 must beat one above 80. "Takes it all" matches PayOut: with stakes of 2 each, the
/// winner receives 4 and so gains 2. The singular "Glintcoin" after Challenges.Fee fits only while
/// that fee is 1.
/// </summary>
sealed class ChallengeManual()
    : ManualSection(
        ManualTopic.Challenges,
        "Challenges",
        "play_now",
        place: 90,
        (
            "How do I play another manager?",
            "Press \"Challenge\" on the other club's page. Its manager says yes or no. Computer managers take less than a minute. Both clubs play with their "
                + "line-ups, as in the league."
        ),
        (
            "Who can I challenge?",
            "Nearly everybody. But newcomers and clubs above Division VII can only play each other in friendlies and series, unless their managers are friends, "
                + "or the club you challenge is in the T20 pool. You can only plan one friendly at a time with the same club.\n\n"
                + "The page shows your chance of winning. Wins against much weaker clubs don't count for achievements or in the T20 pool."
        ),
        (
            "What is at stake?",
            "You choose. Once the match is agreed, you both put in the same amount, and the winner takes it all. After a tie, you both get your stake back. A "
                + $"challenge without a stake costs {Challenges.Fee} Glintcoin, and a friendly costs nothing. You can play for a stake or a bounty up "
                + $"to {Challenges.MaxBetsPerDay} times a day."
        ),
        ("Can borrowed players play?", "Yes, unless the challenge excludes players on loan."),
        (
            "What if I don't want to wait for an answer?",
            $"An instant match begins within a minute, for {ClubRules.InstantFee} Glintcoins. A blitz gives you the result at once: you can play up to "
                + $"{ClubRules.BlitzesPerDay}, for {QuickMatches.BlitzFee} Glintcoin each, before your players need 15 minutes' rest. You can also play the "
                + "all-stars at once, on a league's page."
        ),
        (
            "What is a series?",
            $"{ClubRules.MatchesPerSeries} matches against the same club, each on a pitch and at a time that you choose. The club that wins more of them takes "
                + "both bounties. If one of you is in the qualifiers, it starts when they're over."
        ),
        (
            "Does a challenge change my players?",
            "They learn as much as in the league, and stay as fit as before. Only friendlies and series, which cost nothing, teach them nothing."
        ),
        (
            "What is the T20 pool?",
            "It's for managers who want to play now. Once you've joined it, others can see and challenge you until you leave. The tables show who has won the "
                + "most challenges today and this week."
        )
    );
