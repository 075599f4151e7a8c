namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the feedback that managers can give to the operator of their server. A server inside the game has no operator.
/// </summary>
public sealed class FeedbackTests
{
    static Manager SignUpManager(TestServer server)
    {
        server.Game.SignUp();
        var manager = server.World.Managers.Edit(server.World.Managers.Single(manager => !manager.IsComputer));
        manager.Reputation = Reputations.PointsOf(5);
        manager.PasswordHash = "known";
        manager.FiveOvers.Wins = Ladder.QuestWins + Ladder.CardWins;
        server.World.Commit();
        return manager;
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Manual_answers_can_be_rated_once_if_the_server_has_an_operator(bool hasOperator)
    {
        using var server = new TestServer(hasOperator: hasOperator);
        SignUpManager(server);
        GameManualQuestion First() => server.Game.Send(ApiHelper.GetGameManualCategoryData(15)).Questions[0];
        Assert.Equal(!hasOperator, First().IsReviewed);
        foreach (int value in new[] { 0, 1 })
            server.Game.Send(ApiHelper.RateManualAnswer(First().Id, value));
        Assert.True(First().IsReviewed);
        if (hasOperator)
            Assert.Equal("1 of 1  " + First().Question, server.ExecuteCommand("manual"));
    }

    [Fact]
    public void Rating_request_returns_after_months_but_never_after_a_refusal()
    {
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpManager(server);
        Assert.True(server.World.Opinions.ShouldAskAt(manager, 5));
        Ask();
        Ask();
        Assert.Equal("SUCCESS", server.Game.Send(ApiHelper.SubmitAppRating(4, true, false, "")).Status);
        Assert.Contains("4.0 stars from 1 manager", server.ExecuteCommand("ratings"));
        server.Clock.Advance(TimeSpan.FromDays(30));
        Ask();
        Assert.Single(Questions());

        server.Clock.Advance(TimeSpan.FromDays(70));
        server.World.Opinions.Ask(manager);
        Assert.Single(Questions());
        Ask();
        Assert.Equal(2, Questions().Count);
        server.Game.Send(ApiHelper.SendRatingAnswer(RatingAnswer.Never));
        server.Clock.Advance(TimeSpan.FromDays(1000));
        Ask();
        Assert.Equal(2, Questions().Count);

        void Ask()
        {
            server.Game.GetDashboard();
            server.World.Opinions.Ask(manager);
            server.World.Commit();
        }

        List<QueuedPopup> Questions() =>
            server.World.Popups.Of(manager).FindAll(popup => popup.Type == PopupKind.RatingRequest);
    }

    [Theory]
    [InlineData(
        "+91",
        "98765",
        "",
        "Your mobile number is not valid for India (+91). Please change the country code or enter a valid number"
    )]
    [InlineData("+44", "7700 900123", "ann@", "Invalid e-mail ID")]
    [InlineData("+44", "ring me!", "", "Please enter a valid mobile number!")]
    [InlineData("+44", "7700 900123", "ann@example.org", "Reward received!")]
    public void Valid_contact_details_are_stored_and_rewarded_once(
        string code,
        string number,
        string email,
        string message
    )
    {
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpManager(server);
        Assert.Contains(Tasks(), task => task.PageName == PageNames.ContactDetails);
        Assert.True(IsAskedOnLadder());
        int before = manager.Glintcoins;
        Assert.Equal(message, SendFeedback(code, number, email).Message);
        bool isValid = message == "Reward received!";
        Assert.Equal(
            (isValid, isValid ? before + Contacts.Reward : before),
            (server.ExecuteCommand("contacts").Contains(number), manager.Glintcoins)
        );
        if (!isValid)
            return;

        Assert.DoesNotContain(Tasks(), task => task.PageName == PageNames.ContactDetails);
        Assert.False(IsAskedOnLadder());
        SendFeedback(code, "", "");
        Assert.Equal(
            ("Nobody has left a number or an e-mail address.", before + Contacts.Reward),
            (server.ExecuteCommand("contacts"), manager.Glintcoins)
        );

        ApiResponse SendFeedback(string code, string number, string email) =>
            server.Game.Send(ApiHelper.StoreUserContactDetails(manager.Id, code, number, email));
        List<DashboardTask> Tasks() => server.Game.GetDashboard().Tasks;
        bool IsAskedOnLadder() => server.Game.Send(ApiHelper.GetLadderPage(-1, -1, -1)).ShowContactDetailPopup;
    }

    [Theory]
    [InlineData("+44 7700 900123", true)]
    [InlineData("ring me!", false)]
    public void Question_to_the_operator_keeps_only_a_valid_phone_number(string number, bool isKept)
    {
        using var server = new TestServer(hasOperator: true);
        SignUpManager(server);
        server.Game.Send(ApiHelper.SubmitSupportQuestion(new(), "Others", number, "My bat is broken."));
        Assert.Equal(isKept, server.ExecuteCommand("questions").Contains(number));
    }

    [Fact]
    public void Operators_mailing_list_contains_only_subscribed_managers()
    {
        using var server = new TestServer(hasOperator: true);
        SignUpManager(server);
        server.Game.Send(ApiHelper.UpdateProfileField(ProfileField.Email, "ann@example.org"));
        foreach (string wants in new[] { "0", "1", "0" })
        {
            server.Game.Send(ApiHelper.UpdateProfileField(ProfileField.MailSubscription, wants));
            Assert.Equal(
                wants == "1" ? "ann@example.org" : "Nobody wants e-mails about the game.",
                server.ExecuteCommand("readers")
            );
        }
    }

    [Fact]
    public void Managers_are_not_asked_for_feedback_without_an_operator()
    {
        using var server = new TestServer();
        var manager = SignUpManager(server);
        server.World.Opinions.Ask(manager);
        Assert.DoesNotContain(server.World.Popups.Of(manager), popup => popup.Type == PopupKind.RatingRequest);
        Assert.DoesNotContain(server.Game.GetDashboard().Tasks, task => task.PageName == PageNames.ContactDetails);
        var settings = server.Game.Send(ApiHelper.GetSettings());
        Assert.True(settings is { ShowRateUsButton: false, ContactDetails: null });
    }
}
