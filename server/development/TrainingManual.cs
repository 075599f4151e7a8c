/*
 * Supplies the manual's section on training and the gym as a list of question and answer pairs,
 * all handed to the base class ManualSection through its constructor. The class has no logic or
 * state of its own. The answers describe in prose what Trainings and other components enforce, so
 * a change to those rules has to be repeated in the wording here.
 */
namespace Vantrel.Server;

/// <summary>
/// Only the rest period and the session price are read from code, when an instance is constructed;
/// other limits, such as "Good", Division VII and the single Glintcoin, are literal text that won't
/// follow a change elsewhere. With RestDays at 5, Trainings grants a fifth of the full effort right
/// after a session, three fifths after three days and all of it after five. The fixed focus matches
/// EnsureCanTrain, which refuses another one while a player who trained is still in the game.
/// </summary>
sealed class TrainingManual()
    : ManualSection(
        ManualTopic.Training,
        "Training and gym",
        "training",
        place: 110,
        (
            "How do I train my players?",
            "For every league match, your team has a focus, and a few players train for it. The suggested focus suits those who have rested. Choose the focus "
                + "first: once somebody has trained, it's fixed for that match. Young players learn fastest, and the better a player already is, the less he "
                + $"learns. Let your players take turns: after training, a player learns less until {Trainings.RestDays} match days have passed. Your rivals "
                + "train, too. In the first division, they train harder the further ahead your batsmen and bowlers are."
        ),
        (
            "Can I plan ahead?",
            "Corvalants can also choose who trains for later matches. These players then train just before each match."
        ),
        (
            "What does the gym do?",
            "It makes players fitter, and fitter players play better. Hold the button to let a player work out until he reaches the next level. "
                + $"A session costs {Gym.Price}, and used sessions come back over time. Nobody gets fitter than \"Good\" until you reach Division VII."
        ),
        (
            "How do I prepare for a match?",
            "Train somebody, set your line-up, and play two five-over matches or, later, use the gym. If you don't want to change your line-up, just open it. "
                + "Each task makes your side a little stronger in its next league match, and doing all three earns a Glintcoin, once per match."
        ),
        (
            "What are coach cards for?",
            "Each one improves one skill of a player. Cards marked LHB, RHB, SEAM or SPIN only work for players of that kind. The kits for league wins and daily "
                + "goals contain cards, and there are more in the shop. The higher a skill already is, the more points its next level takes, and the more your coach "
                + "charges for them. There's a limit for each skill per season. Press a card in your collection to see who it suits, and use it there."
        ),
        (
            "Where do I see the results?",
            "Squad updates list the levels that your players have gained or lost lately, and the training lab shows members how much each has improved."
        )
    );
