namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the feedback that managers can give to the operator of their server. A server inside the game has no operator.
/// </summary>
public sealed class FeedbackTests
{
    /// <summary>Signs up a manager who has played long enough to be asked for feedback.</summary>
    static Manager SignUpExperiencedManager(TestServer server)
    {
        server.Game.SignUp();
        var manager = server.World.Managers.Edit(server.World.Managers.Single(manager => !manager.IsComputer));
        manager.Reputation = Reputations.PointsOf(5);
        manager.PasswordHash = "known";
        manager.FiveOvers.Wins = Ladder.QuestWins + Ladder.CardWins;
        server.World.Commit();
        return manager;
    }

    [Fact]
    public void Answer_in_the_manual_can_be_rated_once()
    {
        const int Useful = 1;
        const int Useless = 0;
        using var server = new TestServer(hasOperator: true);
        SignUpExperiencedManager(server);
        var question = GetFirstQuestion(server);
        Assert.False(question.IsReviewed);

        server.Game.Send(ApiHelper.RateManualAnswer(question.Id, Useless));
        server.Game.Send(ApiHelper.RateManualAnswer(question.Id, Useful));

        Assert.True(GetFirstQuestion(server).IsReviewed);
        // only the first rating counts: one of one manager found the answer useless
        Assert.Equal("1 of 1  " + question.Question, server.ExecuteCommand("manual"));
    }

    static GameManualQuestion GetFirstQuestion(TestServer server) =>
        server.Game.Send(ApiHelper.GetGameManualCategoryData(15)).Questions[0];

    [Fact]
    public void Managers_are_not_asked_for_feedback_without_an_operator()
    {
        using var server = new TestServer(hasOperator: false);
        var manager = SignUpExperiencedManager(server);

        server.World.Opinions.Ask(manager);

        Assert.DoesNotContain(server.World.Popups.DuePopupsOf(manager), popup => popup.Type == PopupKind.RatingRequest);
        Assert.DoesNotContain(server.Game.GetDashboard().Tasks, task => task.PageName == PageNames.ContactDetails);
        var settings = server.Game.Send(ApiHelper.GetSettings());
        Assert.False(settings.ShowRateUsButton);
        Assert.Null(settings.ContactDetails);
        // answers in the manual look as if they had already been rated, so the game doesn't ask for a rating
        Assert.True(GetFirstQuestion(server).IsReviewed);
    }

    [Fact]
    public void Rating_request_returns_after_three_months_but_never_after_a_refusal()
    {
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpExperiencedManager(server);

        VisitHomePage();
        VisitHomePage();
        Assert.Equal(1, CountRequests());
        server.Game.ExpectSuccess(ApiHelper.SubmitAppRating(4, true, false, ""));

        server.Clock.Advance(TimeSpan.FromDays(30));
        VisitHomePage();
        Assert.Equal(1, CountRequests());

        server.Clock.Advance(TimeSpan.FromDays(70));
        VisitHomePage();
        Assert.Equal(2, CountRequests());

        server.Game.Send(ApiHelper.SendRatingAnswer(RatingAnswer.Never));
        server.Clock.Advance(TimeSpan.FromDays(1000));
        VisitHomePage();
        Assert.Equal(2, CountRequests());

        void VisitHomePage()
        {
            server.Game.GetDashboard();
            server.World.Opinions.Ask(manager);
            server.World.Commit();
        }

        int CountRequests() =>
            server.World.Popups.DuePopupsOf(manager).Count(popup => popup.Type == PopupKind.RatingRequest);
    }

    [Fact]
    public void Managers_are_not_asked_for_a_rating_while_they_are_away()
    {
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpExperiencedManager(server);
        Assert.True(server.World.Opinions.ShouldAskAt(manager, 5));

        // managers who send no requests count as away after a quarter of an hour
        server.Advance(TimeSpan.FromMinutes(20));
        server.World.Opinions.Ask(manager);

        Assert.DoesNotContain(server.World.Popups.DuePopupsOf(manager), popup => popup.Type == PopupKind.RatingRequest);
    }

    [Fact]
    public void Operator_sees_the_average_of_all_ratings()
    {
        const int Stars = 4;
        using var server = new TestServer(hasOperator: true);
        SignUpExperiencedManager(server);

        server.Game.ExpectSuccess(ApiHelper.SubmitAppRating(Stars, true, false, ""));

        Assert.Contains("4.0 stars from 1 manager", server.ExecuteCommand("ratings"));
    }

    static ApiResponse SendContactDetails(
        TestServer server,
        Manager manager,
        string code,
        string number,
        string email
    ) => server.Game.Send(ApiHelper.StoreUserContactDetails(manager.Id, code, number, email));

    [Theory]
    [InlineData(
        "+91",
        "98765",
        "",
        "Your mobile number is not valid for India (+91). Please change the country code or enter a valid number"
    )]
    [InlineData("+44", "7700 900123", "ann@", "Invalid e-mail ID")]
    [InlineData("+44", "ring me!", "", "Please enter a valid mobile number!")]
    public void Invalid_contact_details_are_refused(string code, string number, string email, string reason)
    {
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpExperiencedManager(server);
        int glintcoins = manager.Glintcoins;

        var response = SendContactDetails(server, manager, code, number, email);

        Assert.Equal(reason, response.Message);
        Assert.DoesNotContain(number, server.ExecuteCommand("contacts"));
        Assert.Equal(glintcoins, manager.Glintcoins);
    }

    [Fact]
    public void Valid_contact_details_are_stored_and_rewarded_once()
    {
        const string Number = "7700 900123";
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpExperiencedManager(server);
        int glintcoinsWithReward = manager.Glintcoins + Contacts.Reward;

        var response = SendContactDetails(server, manager, "+44", Number, "ann@example.org");
        Assert.Equal("Reward received!", response.Message);
        Assert.Equal(glintcoinsWithReward, manager.Glintcoins);
        Assert.Contains(Number, server.ExecuteCommand("contacts"));

        // the manager can remove the details again, and keeps the reward
        SendContactDetails(server, manager, "+44", "", "");
        Assert.Equal("Nobody has left a number or an e-mail address.", server.ExecuteCommand("contacts"));
        Assert.Equal(glintcoinsWithReward, manager.Glintcoins);
    }

    [Fact]
    public void Managers_are_asked_for_contact_details_until_they_have_sent_some()
    {
        using var server = new TestServer(hasOperator: true);
        var manager = SignUpExperiencedManager(server);
        Assert.True(IsAskedOnHomePage());
        Assert.True(IsAskedOnLadder());

        SendContactDetails(server, manager, "+44", "7700 900123", "ann@example.org");

        Assert.False(IsAskedOnHomePage());
        Assert.False(IsAskedOnLadder());

        bool IsAskedOnHomePage() =>
            server.Game.GetDashboard().Tasks.Exists(task => task.PageName == PageNames.ContactDetails);
        bool IsAskedOnLadder() => server.Game.Send(ApiHelper.GetLadderPage(-1, -1, -1)).ShowContactDetailPopup;
    }

    [Theory]
    [InlineData("+44 7700 900123", true)]
    [InlineData("ring me!", false)]
    public void Question_reaches_the_operator_only_with_a_valid_phone_number(string number, bool isValid)
    {
        const string Question = "My bat is broken.";
        using var server = new TestServer(hasOperator: true);
        SignUpExperiencedManager(server);

        server.Game.Send(ApiHelper.SubmitSupportQuestion(new(), "Others", number, Question));

        string questions = server.ExecuteCommand("questions");
        Assert.Equal(isValid, questions.Contains(Question));
        Assert.Equal(isValid, questions.Contains(number));
    }

    [Fact]
    public void Operators_mailing_list_contains_only_subscribed_managers()
    {
        const string Email = "ann@example.org";
        const string Nobody = "Nobody wants e-mails about the game.";
        using var server = new TestServer(hasOperator: true);
        SignUpExperiencedManager(server);
        server.Game.SetProfileField(ProfileField.Email, Email);

        SetSubscription(false);
        Assert.Equal(Nobody, server.ExecuteCommand("readers"));
        SetSubscription(true);
        Assert.Equal(Email, server.ExecuteCommand("readers"));
        SetSubscription(false);
        Assert.Equal(Nobody, server.ExecuteCommand("readers"));

        void SetSubscription(bool isWanted) =>
            server.Game.SetProfileField(ProfileField.MailSubscription, isWanted ? "1" : "0");
    }
}
