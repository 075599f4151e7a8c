/*
 * Supplies the manual's section on players as pairs of a question and its answer. The class has no
 * members of its own: its empty primary constructor passes everything to ManualSection. Some
 * numbers are taken from the constants of the game's rules, so those sentences change along with
 * the rules.
 */
namespace Vantrel.Server;

/// <summary>
/// Retirement, skill loss, trait levels and renaming use constants, but other figures, such as 50
/// stars, Division VII or the two free weeks, are plain text and must be edited by hand when the
/// rules change. Answers are joined from several strings, and one with a placeholder needs its own
/// dollar sign. The star example works in steps of ten: 1 to 10 are golden, 11 to 20 turn red, and
/// the 21st turns one of the ten blue, which leaves nine red.
/// </summary>
sealed class PlayerManual()
    : ManualSection(
        ManualTopic.Players,
        "Players",
        "players",
        place: 97,
        (
            "What do the colours of the stars mean?",
            "Ten golden stars fill the row. After that, better ones replace them one by one: red stars, then blue ones, golden crowns, and red crowns up to 50. "
                + "So 21 is one blue star and nine red ones."
        ),
        (
            "Why has a player lost stars since yesterday?",
            "Form and fitness affect what his skills are worth. League matches tire players, and each day's rest restores some fitness. Runs and wickets "
                + "improve form."
        ),
        (
            "How do players develop?",
            "They learn something from matches in the league, in cups and in challenges, the young ones most. They also gain experience, "
                + $"which adds to all their stars; the captain gains the most. From age {SkillPoints.DeclineAge}, players lose skill, more every year, and soon "
                + $"no amount of training makes up for it. At {PlayerDevelopment.MaxRetirementAge} they retire, and a junior from your club's school takes their place."
        ),
        (
            "What does the time machine do?",
            "It gives a player a higher level in one skill, in return for some of his youth and some Glintcoins. Higher levels cost more of both, but what he "
                + "has already learnt costs nothing. You'll find it on his page. Other clubs only pay more for him once he has proved himself in "
                + "league matches. The time machine opens once you reach Division VII."
        ),
        (
            "What are traits?",
            "A trait makes a player better than usual at certain moments in a 20-over match: in the first overs, say, or in a chase. He learns traits at the "
                + $"elite academy. Each has {Trait.Levels} levels, and his experience decides how many he can learn. A level takes a week or two there, and each "
                + "week means up to seven league matches without him. Glintcoins and money bring him back at once. Your first two weeks are free. "
                + "Other clubs send their players, too. When a trait decides a ball, the commentary says so."
        ),
        (
            "What else can I change about a player?",
            $"You can rename a player in his first {PlayerEndpoints.DaysToRename} league matches with you, and move him to another home region once. Members "
                + "can choose numbers and colours, too."
        )
    );
