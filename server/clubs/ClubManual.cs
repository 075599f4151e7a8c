/*
 * Supplies the manual's questions and answers about clubs. The class has no logic of its own: it
 * passes the topic, titles, place and question-answer pairs to the ManualSection constructor. The
 * answer on net worth names the same five parts that NetWorth.Of adds up, so the two must change
 * together.
 */
namespace Vantrel.Server;

/// <summary>
/// The level for rivals and the matches of a legend are read from constants, so those answers
/// follow the rules. Other conditions, such as the first few days before renaming, are plain words
/// to edit by hand.
/// </summary>
sealed class ClubManual()
    : ManualSection(
        ManualTopic.Clubs,
        "Clubs and rivals",
        "clubs",
        place: 140,
        (
            "What does a club's page tell me?",
            "Who runs the club, how strong it is, what it has won, and how it has fared against yours. Its matches, squad and history have tabs of their own."
        ),
        ("How do I open a club's page?", "Press a club's name or crest wherever you see it."),
        (
            "How do I change my club's name, or its shirt?",
            "To change the name, press the dots on your club's page. After your first few days, you can only do so between seasons. Members can pick another "
                + "shirt in the press office."
        ),
        (
            "Who is a rival?",
            "A club that yours has met again and again. A bunny is a rival that always loses. You can see both from manager level "
                + $"{TeamPageRivalsData.UnlockLevel}."
        ),
        (
            "Who is a legend?",
            $"One of the club's best players of the past. He retired long ago, after at least {ClubRules.MinMatchesOfLegend} league matches for the club. Press "
                + "the number of legends to see all of the club's records."
        ),
        ("What are tour wins?", "The number of world tour teams that the manager has beaten."),
        (
            "What does \"Net worth\" mean?",
            "What a club's players, money, ground and fans are worth together, plus a little for each level of its manager. Press the figure to see the richest "
                + "clubs."
        )
    );
