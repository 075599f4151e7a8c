using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages that a manager has left open on one machine while playing on another.</summary>
public sealed class TwoMachinesTests : ClubTests
{
    [Fact]
    public void Open_pages_show_what_the_manager_does_on_another_machine()
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(Own);
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(7), 50);
        });
        for (int hours = 0; hours < 80 && World.FantasyLeague.Days.Count == 0; hours++) Turn(TimeSpan.FromMinutes(15) / 24);
        Change(() => World.PopupsOf[Manager.Id].ForEach(World.Popups.See));
        var (other, there) = StartOtherMachine();
        there.See("Take part");
        Play.Tap("Take part");
        there.See("We are in!");

        there.Screen.Guarded(() => other.Go(new ToFantasyLeague()));
        there.Tap("For reputation");
        there.See("Choose eleven");
        var day = World.FantasyLeague.Days[0];
        int best = World.FantasyLeague.PlayersOf(World.FantasyLeague.ClubsOf(day)[0])[0].Id;
        Game.Server.Send(ApiHelper.CreateFantasyLeagueUserTeam(day.Id, [best]));
        there.See("Change eleven");

        there.Screen.Guarded(() => other.Go(new ToSetOrder()));
        there.Until(() => there.Screen.FindDeep<ElevenStep>() is { Toss.Chosen: 0 });
        there.Wait(1);
        Change(() =>
        {
            var order = Lineups.Choose(World.SquadOf(Own));
            order.Toss = 1;
            World.Orders.Save(Own, 0, Orders.Usual, order, order.Copy());
        });
        there.Until(() => there.Screen.FindDeep<ElevenStep>()!.Toss.Chosen == 1);

        there.Screen.Guarded(() => there.Screen.FindDeep<ElevenStep>()!.Toss.Choose(0));
        Change(() =>
        {
            var student = World.Cricketers.Change(World.Cricketers[Lineups.Choose(World.SquadOf(Own)).CaptainId]);
            (student.BattingSeam, student.Experience) = (9000, 11_500);
            World.Academy.Send(Own, student, Trait.All[0]);
        });
        there.See("1 place is free");

        there.Screen.Guarded(() => other.Go(new ToF5Lineup()));
        there.See("6/6");
        string before = Six();
        Game.Server.Send(ApiHelper.SaveF5Order([.. Own.PlayerIds.Where(id => World.Cricketers[id].StudiesUntil == 0).TakeLast(6)]));
        there.Until(() => Six() != before);

        string Six() => string.Join(' ', there.Screen.FindDeep<F5LineupView>()!.Slots.SelectMany(slot => Reading.Of(there.Screen, slot)));
    }

    [Fact]
    public void Open_pages_show_what_the_manager_buys_or_wins_on_another_machine()
    {
        var (other, there) = StartOtherMachine();
        Open(new ToPersonalCoach());
        there.See("You have no cards");
        Change(() => World.CoachCards.Draw(Manager, level: 2));
        there.See("1/50");

        Open(new ToTeamRecords());
        there.See("Highest account balance");
        Change(() => World.Bank.Pay(Own, 987_654_321 - Own.Money, MoneyKind.Others, "A guest"));
        there.See("987,654,321");

        Open(new ToMembership());
        there.See("Become a member");
        Join(days: 10);
        there.See("Renew Corvalant");
        Open(new ToMembership());
        there.See("10 days left");
        Join(days: 40);
        there.See("40 days left");
        Change(() => World.Managers.Change(Manager).MemberUntil = World.Clock.Unix + 60);
        there.See("1 day left");
        Turn(TimeSpan.FromMinutes(2));
        there.See("Become a member");

        void Open(Route route) => there.Screen.Guarded(() => other.Go(route));

        void Join(int days) => Change(() => World.Managers.Change(Manager).MemberUntil = World.Clock.Unix + days * WorldClock.Day);
    }

    [Fact]
    public void Tasks_beside_the_page_update_when_done_elsewhere_and_over_time()
    {
        const string Kit = "Today's free kit waits in the shop", Rests = "Enough gym sessions for a tired player", Tired = "1 of your players is tired";
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.Gym));
            // tired enough for a gym session to help
            World.Cricketers.Change(World.PlayersOf(Own)[0]).Fitness = 4 * SkillPoints.OfALevel - 1;
            World.Clubs.Change(Own).GymFullAt = World.Now + 50L * Gym.TimeOfASlot;
        });
        Play.Screen.Margin = 300;
        Go(new ToFinances());
        Play.Until(() => Asks(Kit) && Asks(Rests));
        StartOtherMachine().Game.Server.Send(ApiHelper.CollectDailyKit());
        Play.Until(() => !Asks(Kit));
        Pass(90);
        Play.Until(() => Asks(Tired));

        bool Asks(string title) => Game.FindDeep<DeskTasks>()!.Lines.Any(line => line.Shown && line.Task.Title == title);
    }
}
