/*
 * Follows a manager's check list from untouched to paid: finished steps raise Reputation once, and
 * steps above level 1 start out locked.
 */
namespace Vantrel.Server.Tests;

public class FirstStepsTests : ManagerTests
{
    List<CheckListItem> Steps() => game.Ask<CheckListData>(ApiHelper.getCheckListItems()).checklist_data;

    [Fact]
    public void What_has_been_done_pays_once_and_higher_levels_ask_for_more()
    {
        Assert.DoesNotContain(Steps(), step => step.is_completed);
        Assert.All(Steps(), step => Assert.Equal(step.manager_level > 1, step.should_be_locked));

        World.Managers.Change(Manager).FiveOvers.Matches = World.Managers.Change(Manager).FiveOvers.Wins = 5;
        World.Reputations.Earn(Manager, 40);
        World.Commit();
        // Read after Earn, so that the 40 points earned there stay out of the rewards checked
        // below.
        int before = Manager.Reputation;
        Assert.Equal(1, game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data.checklist_counter);

        // the first two bring the next level, which opens the step that he has done already
        var done = Steps().FindAll(step => step.is_completed && !step.should_be_locked);
        Assert.Equal([5, 10, 20], done.Select(step => step.mrp));
        // The three finished steps pay 5 + 10 + 20 = 35.
        Assert.Equal(before + 35, Manager.Reputation);
        // Asking for the list again must not pay for the same steps twice.
        Steps();
        Assert.Equal(before + 35, Manager.Reputation);
    }
}
