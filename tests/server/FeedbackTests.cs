namespace Vantrel.Server.Tests;

/// <summary>Tests the feedback that managers can give to the operator of their server. A server inside the game has no operator.</summary>
public sealed class FeedbackTests
{
    static Manager Enter(Playground ground)
    {
        ground.Game.SignUp();
        var manager = ground.World.Managers.Change(ground.World.Managers.Single(manager => !manager.IsComputer));
        (manager.Reputation, manager.PasswordHash, manager.FiveOvers.Wins) = (Reputations.PointsOf(5), "known", Ladder.QuestWins + Ladder.CardWins);
        ground.World.Commit();
        return manager;
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Manual_answers_can_be_rated_once_if_the_server_has_an_operator(bool hasOperator)
    {
        using var ground = new Playground(hasOperator: hasOperator);
        Enter(ground);
        GameManualQuestion First() => ground.Game.Ask(ApiHelper.GetGameManualCategoryData(15)).Questions[0];
        Assert.Equal(!hasOperator, First().HasAlreadyReviewed);
        foreach (int value in new[] { 0, 1 }) ground.Game.Ask(ApiHelper.MarkGameManualQuestionReviewed(First().Id, value));
        Assert.True(First().HasAlreadyReviewed);
        if (hasOperator) Assert.Equal("1 of 1  " + First().Question, ground.Order("manual"));
    }

    [Fact]
    public void Rating_request_returns_after_months_but_never_after_a_refusal()
    {
        using var ground = new Playground(hasOperator: true);
        var manager = Enter(ground);
        Assert.True(ground.World.Opinions.AsksAt(manager, 5));
        Ask();
        Ask();
        Assert.Equal("SUCCESS", ground.Game.Ask(ApiHelper.NotifyServerOfAppRating(4, true, false, "")).Status);
        Assert.Contains("4.0 stars from 1 manager", ground.Order("ratings"));
        ground.Clock.Turn(TimeSpan.FromDays(30));
        Ask();
        Assert.Single(Questions());

        ground.Clock.Turn(TimeSpan.FromDays(70));
        ground.World.Opinions.Ask(manager);
        Assert.Single(Questions());
        Ask();
        Assert.Equal(2, Questions().Count);
        ground.Game.Ask(ApiHelper.SendRateUsButtonClickedData(RatingAnswer.Never));
        ground.Clock.Turn(TimeSpan.FromDays(1000));
        Ask();
        Assert.Equal(2, Questions().Count);

        void Ask()
        {
            ground.Game.Dashboard();
            ground.World.Opinions.Ask(manager);
            ground.World.Commit();
        }

        List<QueuedPopup> Questions() => ground.World.Popups.Of(manager).FindAll(popup => popup.Type == NewsKind.Opinion);
    }

    [Theory]
    [InlineData("+91", "98765", "", "Your mobile number is not valid for India (+91). Please change the country code or enter a valid number")]
    [InlineData("+44", "7700 900123", "ann@", "Invalid e-mail ID")]
    [InlineData("+44", "ring me!", "", "Please enter a valid mobile number!")]
    [InlineData("+44", "7700 900123", "ann@example.org", "Reward Received")]
    public void Valid_contact_details_are_stored_and_rewarded_once(string code, string number, string email, string said)
    {
        using var ground = new Playground(hasOperator: true);
        var manager = Enter(ground);
        Assert.Contains(Tasks(), task => task.PrefabPath == PageNames.ContactDetails);
        Assert.True(IsAskedOnLadder());
        int before = manager.Glintcoins;
        Assert.Equal(said, Tell(code, number, email).Message);
        bool isTold = said == "Reward Received";
        Assert.Equal((isTold, isTold ? before + Contacts.Reward : before), (ground.Order("contacts").Contains(number), manager.Glintcoins));
        if (!isTold) return;

        Assert.DoesNotContain(Tasks(), task => task.PrefabPath == PageNames.ContactDetails);
        Assert.False(IsAskedOnLadder());
        Tell(code, "", "");
        Assert.Equal(("Nobody has left a number or an e-mail address.", before + Contacts.Reward), (ground.Order("contacts"), manager.Glintcoins));

        ResponseDataModel Tell(string code, string number, string email) => ground.Game.Ask(ApiHelper.StoreUserContactDetails(manager.Id, code, number, email));
        List<DashboardUrgentTask> Tasks() => ground.Game.Dashboard().DashboardCounters;
        bool IsAskedOnLadder() => ground.Game.Ask(ApiHelper.GetF5LadderOpponentTeams(-1, -1, -1)).ShowContactDetailPopup;
    }

    [Theory]
    [InlineData("+44 7700 900123", true)]
    [InlineData("ring me!", false)]
    public void Question_to_the_operator_keeps_only_a_valid_phone_number(string number, bool isKept)
    {
        using var ground = new Playground(hasOperator: true);
        Enter(ground);
        ground.Game.Ask(ApiHelper.RecordUserQuery(new(), "Others", number, "My bat is broken."));
        Assert.Equal(isKept, ground.Order("questions").Contains(number));
    }

    [Fact]
    public void Operators_mailing_list_contains_only_subscribed_managers()
    {
        using var ground = new Playground(hasOperator: true);
        Enter(ground);
        ground.Game.Ask(ApiHelper.UserEditProfileUpdate(ProfileField.Email, "ann@example.org"));
        foreach (string wants in new[] { "0", "1", "0" })
        {
            ground.Game.Ask(ApiHelper.UserEditProfileUpdate(ProfileField.MailSubscription, wants));
            Assert.Equal(wants == "1" ? "ann@example.org" : "Nobody wants e-mails about the game.", ground.Order("readers"));
        }
    }

    [Fact]
    public void Managers_are_not_asked_for_feedback_without_an_operator()
    {
        using var ground = new Playground();
        var manager = Enter(ground);
        ground.World.Opinions.Ask(manager);
        Assert.DoesNotContain(ground.World.Popups.Of(manager), popup => popup.Type == NewsKind.Opinion);
        Assert.DoesNotContain(ground.Game.Dashboard().DashboardCounters, task => task.PrefabPath == PageNames.ContactDetails);
        var settings = ground.Game.Ask(ApiHelper.SettingsPageData());
        Assert.True(settings is { ShowRateUsButton: false, ContactDetails: null });
    }
}
