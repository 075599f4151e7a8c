/*
 * Supplies the manual's answers about five-over matches: opponents, the first chases, the warm-up
 * cup, rewards, the pool, the wheel and leaving a match. The constructor passes them to
 * ManualSection as pairs of question and answer, and there is no other code. Rewards and the
 * pool's limits are read from Ladder, Goals and FiveOverPool when the section is created, so those
 * answers follow the constants. Other figures are written out, such as the three opponents, the
 * two chases over 20 overs and the half hour for coming back, and have to be kept in step with the
 * rules by hand.
 */
namespace Vantrel.Server;

/// <summary>
/// Long answers are joined from several strings, and each piece but the last must end with a space,
/// or two words run together. Only pieces that start with a dollar sign fill in values: a constant
/// in braces that is moved to a plain piece would show up as its name. Amounts of money go through
/// Format.Money, while counts are inserted as they are. Where a count stands before a fixed plural,
/// as in "wins" or "matches", the sentence reads wrongly if the constant becomes 1.
/// </summary>
sealed class FiveOverManual()
    : ManualSection(
        ManualTopic.FiveOvers,
        "Five-over matches",
        "f5_matches",
        place: 30,
        (
            "How do I choose an opponent?",
            "The ladder offers three: an easier one, an even one and a harder one. The even one may have a few more stars than you, because you lead your side "
                + "yourself. If hardly anybody is as good as you, all three are easier. The bars compare their batting and bowling with that of your six, given "
                + "today's form and fitness. The white mark is your side with you as its leader. Ask for new opponents if you don't like these."
        ),
        (
            "Whose stars count most?",
            "Those of your two best batsmen and your two best bowlers, because they face or bowl most of the balls. The third of each counts half, and the others "
                + "hardly at all. A batsman who is far ahead of the others counts for more than his stars show, so a new club can beat sides with more stars. "
                + "Players who are tired or out of form play below their stars, in both teams. That's why one of two equal sides can be the easier one."
        ),
        (
            "Why do my first matches have 20 overs?",
            "In your first two matches on the ladder, the opponent has already batted, and you chase. Most balls pass quickly, but some are yours: press the "
                + "arrow on the side where the ball comes, just as it arrives. A good batsman will usually hit a four, but the bowler and luck have a say, too. "
                + "If you'd rather watch, let the batsmen play: the button below the ground takes you to your next turn."
        ),
        (
            "What is the warm-up cup?",
            "Three matches that get a new club ready for its league, each a little harder than the one before. Your to-do list takes you there. If you lose, you "
                + "can play the round again. The cup ends when your club reaches Division VII."
        ),
        (
            "What do I get for a win?",
            $"Your rating goes up, which takes you to higher tiers that pay more. Your first {Ladder.QuestWins} wins on the ladder earn a bonus of "
                + $"{Format.Money(Ladder.QuestMoney)}, and each of the next {Ladder.CardWins} a coach card. From then on, the first {Ladder.RewardedWins} wins "
                + $"of a day earn money, reputation and Glintcoins, up to a limit each season, and the last of them {Format.Money(Goals.RewardForWins)} on top. "
                + "After that, you only play for your rating."
        ),
        (
            "What is the 5-over pool?",
            "It finds somebody who wants to play now, or else a computer manager. You each lead your own six on your own screen, against the other's. That means "
                + "you can both win, and you're told who did better. Wins lift you in the ranking, which starts afresh every day, or every Sunday for newcomers. "
                + $"The first {FiveOverPool.RewardedWins} wins of a day are paid. After {FiveOverPool.MatchesPerHour} matches in an hour, your players rest. You "
                + $"can bring them back by watching our sponsor's clip, up to {FiveOverPool.ClipsPerDay} times a day."
        ),
        (
            "Can I decide every ball?",
            "Yes, on the world tour and in the 5-over pool: use the switch above the button. Eleven players then take part. When you bat, you say where each "
                + "ball should go, and when you bowl, where it should bounce. Gaps in the field bring runs. Every opponent has habits, which are shown when you "
                + "choose."
        ),
        (
            "Who plays for me?",
            "Six players from your squad. Press \"Line-up\" on the ladder to choose them. Somebody has to keep wicket, and five overs have to be bowled."
        ),
        (
            "Why is there a wheel in some matches?",
            "There are two kinds of match, which alternate. The ladder shows which is next. In one, you say before each over how boldly your team should play. "
                + "In the other, a wheel decides the balls you face."
        ),
        (
            "How does the wheel work?",
            "Part of the wheel is lit. Press \"Stop\" when the result you want is there. It takes a moment to stop, and usually does so where the light is "
                + "brightest. The more your batsman outclasses the bowler, the sooner it stops. Press another part of the ground to change the wheel. With Auto, "
                + "your batsmen play without it."
        ),
        (
            "What if I have to leave mid-match?",
            "If you leave the match, you lose it. If you close the game instead, or it crashes, you have at least half an hour to come back and finish."
        )
    );
