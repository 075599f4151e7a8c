using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages that a manager has left open on one machine while playing on another.</summary>
public sealed class TwoMachinesTests : ClubTests
{
    [Fact]
    public void Open_pages_show_what_the_manager_does_on_another_machine()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(7);
            Manager.Glintcoins = 50;
        });
        for (int hours = 0; hours < 80 && World.FantasyLeague.Days.Count == 0; hours++)
            AdvanceWorld(TimeSpan.FromMinutes(15) / 24);
        ChangeWorld(() => World.PopupsOf[Manager.Id].ForEach(World.Popups.MarkSeen));
        var (otherGame, otherDriver) = StartOtherMachine();
        otherDriver.See("Take part");
        Driver.Tap("Take part");
        otherDriver.See("We're in!");

        otherDriver.Screen.RunGuarded(() => otherGame.Go(new ToFantasyLeague()));
        otherDriver.Tap("For reputation");
        otherDriver.See("Choose eleven");
        var day = World.FantasyLeague.Days[0];
        int best = World.FantasyLeague.PlayersOf(World.FantasyLeague.ClubsOf(day)[0])[0].Id;
        Game.Server.Send(ApiHelper.ChooseFantasyPlayers(day.Id, [best]));
        otherDriver.See("Change eleven");

        otherDriver.Screen.RunGuarded(() => otherGame.Go(new ToLineup()));
        otherDriver.WaitUntil(() => otherDriver.Screen.FindDeep<ElevenStep>() is { Toss.SelectedIndex: 0 });
        otherDriver.Wait(1);
        ChangeWorld(() =>
        {
            var order = AutoLineup.Choose(World.SquadOf(OwnClub));
            order.Toss = 1;
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, order, order.Copy());
        });
        otherDriver.WaitUntil(() => otherDriver.Screen.FindDeep<ElevenStep>()!.Toss.SelectedIndex == 1);

        otherDriver.Screen.RunGuarded(() => otherDriver.Screen.FindDeep<ElevenStep>()!.Toss.Select(0));
        ChangeWorld(() =>
        {
            var student = World.Cricketers.Edit(World.Cricketers[AutoLineup.Choose(World.SquadOf(OwnClub)).CaptainId]);
            student.BattingSeam = 9000;
            student.Experience = 11_500;
            World.Academy.Send(OwnClub, student, Trait.All[0]);
        });
        otherDriver.See("1 place is free");

        otherDriver.Screen.RunGuarded(() => otherGame.Go(new ToFiveOverLineup()));
        otherDriver.See("6/6");
        string before = Six();
        Game.Server.Send(
            ApiHelper.SaveFiveOverLineup([
                .. OwnClub.PlayerIds.Where(id => World.Cricketers[id].StudiesUntil == 0).TakeLast(6),
            ])
        );
        otherDriver.WaitUntil(() => Six() != before);

        string Six() =>
            string.Join(
                ' ',
                otherDriver
                    .Screen.FindDeep<FiveOverLineupView>()!
                    .Slots.SelectMany(slot => ScreenText.ReadAll(otherDriver.Screen, slot))
            );
    }

    [Fact]
    public void Open_pages_show_what_the_manager_buys_or_wins_on_another_machine()
    {
        var (otherGame, otherDriver) = StartOtherMachine();
        Open(new ToPersonalCoach());
        otherDriver.See("You have no cards");
        ChangeWorld(() => World.CoachCards.Draw(Manager, level: 2));
        otherDriver.See("1/50");

        Open(new ToClubHistory());
        otherDriver.See("Highest account balance");
        ChangeWorld(() => World.Bank.Pay(OwnClub, 987_654_321 - OwnClub.Money, MoneyKind.Others, "A guest"));
        otherDriver.See("987,654,321");

        Open(new ToMembership());
        otherDriver.See("Become a member");
        Join(days: 10);
        otherDriver.See("Renew Corvalant");
        Open(new ToMembership());
        otherDriver.See("10 days left");
        Join(days: 40);
        otherDriver.See("40 days left");
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 60);
        otherDriver.See("1 day left");
        AdvanceWorld(TimeSpan.FromMinutes(2));
        otherDriver.See("Become a member");

        void Open(Route route) => otherDriver.Screen.RunGuarded(() => otherGame.Go(route));

        void Join(int days) =>
            ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + days * WorldClock.Day);
    }

    [Fact]
    public void Tasks_beside_the_page_update_when_done_elsewhere_and_over_time()
    {
        const string Kit = "Today's free kit is in the shop";
        const string Rests = "Gym sessions ready for a tired player";
        const string Tired = "1 of your players is tired";
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.Gym));
            // tired enough for a gym session to help
            World.Cricketers.Edit(World.PlayersOf(OwnClub)[0]).Fitness = 4 * SkillPoints.PerLevel - 1;
            World.Clubs.Edit(OwnClub).GymFullAt = World.Now + 50L * Gym.SlotRefillTime;
        });
        Driver.Screen.SideMargin = 300;
        Go(new ToFinances());
        Driver.WaitUntil(() => Asks(Kit) && Asks(Rests));
        StartOtherMachine().Game.Server.Send(ApiHelper.CollectDailyKit());
        Driver.WaitUntil(() => !Asks(Kit));
        AdvanceTime(90);
        Driver.WaitUntil(() => Asks(Tired));

        bool Asks(string title) =>
            Game.FindDeep<OverviewTasks>()!.Lines.Any(line => line.IsVisible && line.Task.Title == title);
    }
}
