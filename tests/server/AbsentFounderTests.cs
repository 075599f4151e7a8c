namespace Vantrel.Server.Tests;

/// <summary>Tests what happens to an alliance whose founder no longer plays.</summary>
public sealed class AbsentFounderTests : IDisposable
{
    /// <summary>Longer than the week for which founders may be away.</summary>
    const int OverAWeek = 8;

    /// <summary>Longer than the three weeks for which members may be away.</summary>
    const int OverThreeWeeks = 22;

    readonly TestServer server = new(waitsForManagers: false);
    readonly Manager founder;
    readonly Manager cofounder;
    readonly Alliance alliance;

    public AbsentFounderTests()
    {
        founder = SignUp("Ann Lee", "Leeds Foxes", 1);
        cofounder = SignUp("Bob Ray", "York Rams", 2);
        lock (World.Gate)
        {
            alliance = World.Alliances.AddAlliance(founder, "Tea Before Two", "", isOpen: false);
            World.Alliances.AddMember(alliance, cofounder);
            World.Alliances.AppointCofounder(alliance, cofounder);
            World.Commit();
        }
        SetDaysAway(cofounder, OverAWeek);
    }

    World World => server.World;

    public void Dispose() => server.Dispose();

    Manager SignUp(string name, string club, ulong seed)
    {
        new GameClient { ServerUrl = server.Game.ServerUrl }.SignUp(GameClient.CreateClubData(name, club, seed));
        return World.Managers.Single(manager => manager.Name == name);
    }

    void ChangeWorld(Action change)
    {
        lock (World.Gate)
        {
            change();
            World.Commit();
        }
    }

    void SetDaysAway(Manager manager, int days) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(manager).Logins.LastDay = World.Clock.Today - days;
            manager.Logins.LastActiveDay = World.ActiveDays.Today - days;
        });

    void PassDay() => ChangeWorld(World.AllianceSimulation.PassDay);

    /// <summary>Adds computer managers, who are always there.</summary>
    void AddComputerMembers(int count) =>
        ChangeWorld(() =>
        {
            var joining = World.Managers.Where(manager =>
                manager.IsComputer && World.Alliances.AllianceOf(manager) == null
            );
            foreach (var manager in joining.Take(count).ToList())
                World.Alliances.AddMember(alliance, manager);
        });

    /// <summary>Days on which nobody plays don't count: the whole server may have been switched off.</summary>
    [Fact]
    public void Founder_is_away_only_if_others_have_played_on_those_days()
    {
        SetDaysAway(founder, OverAWeek);
        Assert.True(World.Alliances.IsAwayFor(founder, days: 7));

        // since the founder's last visit, somebody has played on a single day
        ChangeWorld(() => World.Managers.Edit(founder).Logins.LastActiveDay = World.ActiveDays.Today - 1);

        Assert.False(World.Alliances.IsAwayFor(founder, days: 7));
    }

    [Fact]
    public void Absent_founder_is_replaced_by_a_member_who_is_there()
    {
        SetDaysAway(founder, OverAWeek);

        // the co-founder is away too, so nobody can take over yet
        PassDay();
        Assert.Equal(founder.Id, alliance.FounderId);
        Assert.Equal(cofounder.Id, alliance.CofounderId);

        AddComputerMembers(1);
        PassDay();
        var successor = World.Managers[alliance.FounderId];
        Assert.True(successor.IsComputer);
        var notice = World.Notices.NoticesOf(founder)[0];
        Assert.StartsWith($"You were away for 7 days, so {successor.Name} now leads", notice.Message);
    }

    [Fact]
    public void New_founder_answers_the_join_requests_that_the_absent_one_has_left_open()
    {
        var applicant = SignUp("Cat Fry", "Hull Owls", 3);
        ChangeWorld(() => World.AllianceAdmissions.JoinOrRequest(applicant, alliance));
        var request = Assert.Single(World.JoinRequestsOf[applicant.Id]);
        Assert.Equal(0, request.AnswerAt);

        SetDaysAway(founder, OverAWeek);
        AddComputerMembers(1);
        PassDay();

        Assert.True(request.AnswerAt > 0);
    }

    [Fact]
    public void Member_who_is_away_for_weeks_is_removed_only_if_others_need_the_place()
    {
        AddComputerMembers(1);
        SetDaysAway(founder, OverThreeWeeks);
        PassDay();
        Assert.Equal(alliance, World.Alliances.AllianceOf(founder));

        int freePlaces = ClubRules.MaxAllianceMembers - World.MembersIn[alliance.Id].Count;
        AddComputerMembers(freePlaces);
        PassDay();

        Assert.Null(World.Alliances.AllianceOf(founder));
        Assert.StartsWith("You were away for 21 days.", World.Notices.NoticesOf(founder)[0].Message);
        // the co-founder has been away for a shorter time, and stays
        Assert.Equal(alliance, World.Alliances.AllianceOf(cofounder));
    }
}
