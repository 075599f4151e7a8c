namespace Vantrel.Server.Tests;

/// <summary>Tests what happens to an alliance whose founder no longer plays.</summary>
public sealed class AbsentFounderTests : IDisposable
{
    /// <summary>Longer than the week for which founders may be away.</summary>
    const int OverAWeek = 8;

    /// <summary>Longer than the three weeks for which members may be away.</summary>
    const int OverThreeWeeks = 22;

    readonly TestServer server = new();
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

    /// <param name="activeDays">On how many of these days others have played. By default, on all of them.</param>
    void SetDaysAway(Manager manager, int days, int? activeDays = null) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(manager).Logins.LastDay = World.Clock.Today - days;
            manager.Logins.LastActiveDay = World.ActiveDays.Today - (activeDays ?? days);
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
    [Theory]
    [InlineData(8, true)]
    [InlineData(1, false)]
    public void Founder_counts_as_away_only_if_others_have_played_for_over_a_week(int activeDays, bool isAway)
    {
        SetDaysAway(founder, days: 8, activeDays);
        Assert.Equal(isAway, World.Alliances.IsAwayFor(founder, days: 7));
    }

    /// <summary>All other members are away too, so nobody could lead the alliance instead.</summary>
    [Fact]
    public void Absent_founder_stays_if_no_other_member_is_there()
    {
        SetDaysAway(founder, OverAWeek);

        PassDay();

        Assert.Equal(founder.Id, alliance.FounderId);
        Assert.Equal(cofounder.Id, alliance.CofounderId);
    }

    /// <summary>
    /// Only the founder can decide some things for an alliance, so somebody takes over once the founder has been away
    /// for more than seven days.
    /// </summary>
    [Fact]
    public void Absent_founder_is_replaced_by_a_member_who_is_there()
    {
        SetDaysAway(founder, OverAWeek);
        AddComputerMembers(1);

        PassDay();

        var newFounder = World.Managers[alliance.FounderId];
        Assert.True(newFounder.IsComputer);
        var notice = World.Notices.NoticesOf(founder)[0];
        Assert.StartsWith($"You were away for 7 days, so {newFounder.Name} now leads", notice.Message);
    }

    /// <summary>Computer managers who lead an alliance answer requests within a minute.</summary>
    [Fact]
    public void Computer_manager_who_replaces_an_absent_founder_answers_open_join_requests()
    {
        var applicant = SignUp("Cat Fry", "Hull Owls", 3);
        ChangeWorld(() => World.AllianceAdmissions.JoinOrRequest(applicant, alliance));
        server.Advance(TimeSpan.FromMinutes(1));
        Assert.Single(World.JoinRequestsOf[applicant.Id]);

        ReplaceAbsentFounder();
        server.Advance(TimeSpan.FromMinutes(1));

        Assert.Empty(World.JoinRequestsOf[applicant.Id]);
    }

    /// <summary>A computer manager joins, and takes over because all other members are away.</summary>
    void ReplaceAbsentFounder()
    {
        SetDaysAway(founder, OverAWeek);
        AddComputerMembers(1);
        PassDay();
        Assert.True(World.Managers[alliance.FounderId].IsComputer);
    }

    void FillAllPlaces() => AddComputerMembers(ClubRules.MaxAllianceMembers - World.MembersIn[alliance.Id].Count);

    [Fact]
    public void Member_who_is_away_for_weeks_stays_while_the_alliance_has_free_places()
    {
        AddComputerMembers(1);
        SetDaysAway(founder, OverThreeWeeks);

        PassDay();

        Assert.Equal(alliance, World.Alliances.AllianceOf(founder));
    }

    /// <summary>New members need the place of a member who has been away for three weeks.</summary>
    [Fact]
    public void Member_who_is_away_for_weeks_is_removed_from_a_full_alliance()
    {
        SetDaysAway(founder, OverThreeWeeks);
        SetDaysAway(cofounder, OverAWeek);
        FillAllPlaces();

        PassDay();

        Assert.Null(World.Alliances.AllianceOf(founder));
        Assert.StartsWith("You were away for 21 days.", World.Notices.NoticesOf(founder)[0].Message);
        // a week isn't long enough
        Assert.Equal(alliance, World.Alliances.AllianceOf(cofounder));
    }
}
