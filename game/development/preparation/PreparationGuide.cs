/*
 * Leads a manager through the chores before a match, based on the one he has just done. Next picks
 * the unfinished task to point at, and Words gives the text for that pair of chores. Words tries
 * its cases from top to bottom, so pairs with their own text have to stay above those that accept
 * any finished chore.
 */
namespace Vantrel.Game;

/// <summary>What the assistant says to a manager who prepares his club for the first time.</summary>
static class PreparationGuide
{
    /// <summary>
    /// Lineup has no opening of its own, so Words can put either NearlyPrepared or Skilled before
    /// it. Gym already includes its opening.
    /// </summary>
    const string NearlyPrepared = "We are nearly prepared for our league match!\n\n", Gym = NearlyPrepared + "All we need to do is make them fitter by hitting the gym.",
        Lineup = "Let's set the line-up for the league match, and make sure that our best players are in the playing XI.",
        Train = "Let's train them and increase their skills.", Skilled = "Some of our players' skills have increased!\n\n";

    /// <param name="done">What has just been done.</param>
    /// <param name="next">What she leads him to.</param>
    public static string Words(Chore? done, Chore next) => (done, next) switch
    {
        (Chore.Lineup, Chore.Matches) => "Now that our team is set, let's test their skills by playing a couple of five-over matches!",
        (Chore.Lineup, Chore.Training) => $"Our players are all warmed up for our first league match!\n\n{Train}",
        (Chore.Gym, Chore.Training) => $"Some of our players have improved their fitness.\n\n{Train}",
        (Chore.Gym, Chore.Matches) => "Well done! Fitter players play better. Let's play a five-over match.",
        (Chore.Gym, Chore.Lineup) => NearlyPrepared + Lineup,
        (_, Chore.Lineup) => Skilled + Lineup,
        (_, Chore.Matches) => $"{Skilled}Let's test them by playing a couple of five-over matches!",
        _ => Gym,
    };

    /// <summary>What comes first after something has been done.</summary>
    public static PreparationTile? Next(IEnumerable<PreparationTile> tasks, Chore? done)
    {
        Chore[] order = done switch
        {
            Chore.Lineup => [Chore.Matches, Chore.Training, Chore.Gym],
            Chore.Gym => [Chore.Training, Chore.Matches, Chore.Lineup],
            Chore.Training => [Chore.Lineup, Chore.Gym, Chore.Matches],
            _ => [Chore.Training, Chore.Lineup, Chore.Gym, Chore.Matches],
        };
        // A chore missing from the order has index -1, which the cast turns into 4294967295, so it
        // comes last instead of first. After Chore.Lineup, for example, an unfinished line-up task
        // is only chosen if no other is left. The result is null when all tasks are done.
        return tasks.Where(task => !task.IsDone).MinBy(task => (uint)Array.IndexOf(order, task.Kind));
    }
}
