/*
 * Supplies the manual's section on the Youth Cup by passing its topic, title, place and pairs of
 * question and answer to the base constructor, with no logic of its own.
 */
namespace Vantrel.Server;

/// <summary>
/// Only the unlock level and the number of tips per round are read from the game's constants, when
/// the section is constructed. The other rules are fixed wording, so a change to them must be
/// repeated here. For example, "under 20" restates YouthSquads.MaxAgeInDays, 20 * DaysAYear - 1: a
/// player who is exactly 20 years old when the first round starts is one day over it and can't be
/// entered.
/// </summary>
sealed class YouthCupManual()
    : ManualSection(
        ManualTopic.YouthCup,
        "The Youth Cup",
        "u20_cup",
        place: 93,
        (
            "Who can play?",
            "Your own players who are under 20 on the first day of matches, unless you've lent them out. Hardly any club has eleven, so juniors from your club's "
                + "school take the other places. They're only about half as good as most players in your division, so even one good youngster makes a "
                + "difference. Your youth scout can find one. Once in a long while, a school has a great year, and its juniors are nearly as good as the first "
                + "team."
        ),
        (
            "How do I take part?",
            $"Once you reach manager level {Reputations.LevelOf(Feature.YouthCup)}, tick your youngsters on the cup's page before the draw. It's free, and you can "
                + "change your mind until then."
        ),
        (
            "How is it played?",
            "The best two of each group of four go through to the knockouts, where a tie goes to the home side. There's one match between every two league "
                + "matches, and your school's trainer picks the team. It never gets in the way of your first team, and nobody gets tired. Your youngsters learn "
                + "as much as in the league."
        ),
        (
            "What can I win?",
            "A trophy and a big prize for the winner, and half the money for the runner-up. The higher your division, the more you get."
        ),
        (
            "What are the tips?",
            $"You pick the winners of up to {Predictions.QuestionsPerRound} matches in the next round, before they begin. Your club needn't take part. Each "
                + "correct tip earns a point, and the ranking starts afresh with each cup."
        )
    );
