namespace Vantrel.Server.Tests;

/// <summary>
/// Base class for tests of the feedback that managers can give to the operator of their server. The signed-in manager has
/// played long enough to be asked for it.
/// </summary>
public abstract class FeedbackManagerTests : IDisposable
{
    private protected readonly TestServer Server;
    private protected readonly Manager Manager;

    protected FeedbackManagerTests(bool hasOperator)
    {
        Server = new(hasOperator: hasOperator);
        Game.SignUp();
        Manager = World.Managers.Edit(World.Managers.Single(manager => !manager.IsComputer));
        Manager.Reputation = Reputations.PointsOf(5);
        Manager.PasswordHash = "known";
        Manager.FiveOvers.Wins = Ladder.QuestWins + Ladder.CardWins;
        World.Commit();
    }

    private protected GameClient Game => Server.Game;
    private protected World World => Server.World;

    private protected GameManualQuestion GetFirstQuestionOfManual()
    {
        const int AnyCategory = 15;
        return Game.Send(ApiHelper.GetGameManualCategoryData(AnyCategory)).Questions[0];
    }

    private protected int CountRatingRequests() =>
        World.Popups.DuePopupsOf(Manager).Count(popup => popup.Type == PopupKind.RatingRequest);

    /// <summary>Whether a task on the home page asks the manager for a phone number or an e-mail address.</summary>
    private protected bool IsAskedForContactDetails() =>
        Game.GetDashboard().Tasks.Exists(task => task.PageName == PageNames.ContactDetails);

    public void Dispose()
    {
        Server.Dispose();
        GC.SuppressFinalize(this);
    }
}

/// <summary>A server inside the game has no operator, so nobody would read the feedback.</summary>
public sealed class FeedbackWithoutOperatorTests() : FeedbackManagerTests(hasOperator: false)
{
    /// <summary>A server inside the game has no operator, so nobody would read the ratings.</summary>
    [Fact]
    public void Managers_are_not_asked_for_a_rating_without_an_operator()
    {
        World.Opinions.Ask(Manager);

        Assert.Equal(0, CountRatingRequests());
        Assert.False(Game.Send(ApiHelper.GetSettings()).ShowRateUsButton);
    }

    /// <summary>A server inside the game has no operator, so nobody would call or write.</summary>
    [Fact]
    public void Managers_are_not_asked_for_contact_details_without_an_operator()
    {
        Assert.False(IsAskedForContactDetails());
        Assert.Null(Game.Send(ApiHelper.GetSettings()).ContactDetails);
    }

    /// <summary>
    /// The game asks managers to rate each answer that they haven't rated yet. Without an operator, nobody would read
    /// these ratings, so it shouldn't ask.
    /// </summary>
    [Fact]
    public void Answers_in_the_manual_look_rated_without_an_operator() =>
        Assert.True(GetFirstQuestionOfManual().IsReviewed);
}

/// <summary>Tests the feedback that managers give to the operator of their server.</summary>
public sealed class FeedbackTests() : FeedbackManagerTests(hasOperator: true)
{
    [Fact]
    public void Answer_in_the_manual_can_be_rated_once()
    {
        var question = GetFirstQuestionOfManual();
        Assert.False(question.IsReviewed);

        Game.Send(ApiHelper.RateManualAnswer(question.Id, Useless));
        Game.Send(ApiHelper.RateManualAnswer(question.Id, Useful));

        Assert.True(GetFirstQuestionOfManual().IsReviewed);
        Assert.Equal([question.Question], Manager.Opinion.Unclear);
        Assert.Empty(Manager.Opinion.Clear);
    }

    // how a manager can rate an answer
    const int Useful = 1;
    const int Useless = 0;

    [Fact]
    public void Operator_sees_how_many_managers_found_an_answer_useless()
    {
        var question = GetFirstQuestionOfManual();

        Game.Send(ApiHelper.RateManualAnswer(question.Id, Useless));

        Assert.Equal($"1 of 1  {question.Question}", Server.ExecuteCommand("manual"));
    }

    /// <summary>Lets the manager have a success, after which the game may ask how they like it.</summary>
    void Succeed()
    {
        Game.GetDashboard();
        World.Opinions.Ask(Manager);
        World.Commit();
    }

    void GiveStars(int stars) =>
        Game.ExpectSuccess(
            ApiHelper.SubmitAppRating(stars, isRedirectedToStore: true, setDisabledTill: false, referral: "")
        );

    /// <summary>The game asks after a success, but then not again for a week.</summary>
    [Fact]
    public void Manager_is_not_asked_for_a_rating_after_every_success()
    {
        Succeed();
        Succeed();
        Assert.Equal(1, CountRatingRequests());
    }

    /// <summary>The manager may like the game more, or less, after some months.</summary>
    [Theory]
    [InlineData(30, 1), InlineData(100, 2)]
    public void Manager_who_has_given_a_rating_is_asked_again_after_three_months(int daysLater, int requests)
    {
        Succeed();
        GiveStars(4);

        Server.Clock.Advance(TimeSpan.FromDays(daysLater));
        Succeed();

        Assert.Equal(requests, CountRatingRequests());
    }

    [Fact]
    public void Manager_who_never_wants_to_give_a_rating_is_not_asked_again()
    {
        Succeed();
        Game.Send(ApiHelper.SendRatingAnswer(RatingAnswer.Never));

        Server.Clock.Advance(TimeSpan.FromDays(1000));
        Succeed();

        Assert.Equal(1, CountRatingRequests());
    }

    [Fact]
    public void Managers_are_not_asked_for_a_rating_while_they_are_away()
    {
        // the manager can be asked now, but is away soon
        Assert.True(World.Opinions.ShouldAskAt(Manager, level: 5));

        // managers who send no requests count as away after a quarter of an hour
        Server.Advance(TimeSpan.FromMinutes(20));
        World.Opinions.Ask(Manager);

        Assert.Equal(0, CountRatingRequests());
    }

    [Fact]
    public void Operator_sees_the_average_of_all_ratings()
    {
        GiveStars(4);
        Assert.Contains("4.0 stars from 1 manager", Server.ExecuteCommand("ratings"));
    }

    const string Number = "7700 900123";
    const string Email = "ann@example.org";

    ApiResponse SendContactDetails(string number, string email, string diallingCode = "+44") =>
        Game.Send(ApiHelper.StoreUserContactDetails(Manager.Id, diallingCode, number, email));

    /// <summary>
    /// Managers who leave a phone number or an e-mail address for the operator get a reward in Glintcoins.
    /// </summary>
    [Theory]
    [InlineData(
        "+91",
        "98765",
        "",
        "Your mobile number is not valid for India (+91). Please change the country code or enter a valid number"
    )]
    [InlineData("+44", Number, "ann@", "Invalid e-mail ID")]
    [InlineData("+44", "ring me!", "", "Please enter a valid mobile number!")]
    public void Invalid_contact_details_are_refused(string diallingCode, string number, string email, string reason)
    {
        int glintcoinsBefore = Manager.Glintcoins;

        var response = SendContactDetails(number, email, diallingCode);

        Assert.Equal(reason, response.Message);
        Assert.DoesNotContain(number, Server.ExecuteCommand("contacts"));
        Assert.Equal(glintcoinsBefore, Manager.Glintcoins);
    }

    [Fact]
    public void Valid_contact_details_are_rewarded_and_shown_to_the_operator()
    {
        int glintcoinsBefore = Manager.Glintcoins;

        var response = SendContactDetails(Number, Email);

        Assert.Equal("Reward received!", response.Message);
        Assert.Equal(glintcoinsBefore + Contacts.Reward, Manager.Glintcoins);
        Assert.Contains(Number, Server.ExecuteCommand("contacts"));
    }

    /// <summary>
    /// Managers who leave a phone number or an e-mail address for the operator get a reward in Glintcoins.
    /// </summary>
    [Fact]
    public void Manager_can_remove_contact_details_and_keeps_the_reward()
    {
        SendContactDetails(Number, Email);
        int glintcoinsWithReward = Manager.Glintcoins;

        SendContactDetails(number: "", email: "");

        Assert.Equal("Nobody has left a number or an e-mail address.", Server.ExecuteCommand("contacts"));
        Assert.Equal(glintcoinsWithReward, Manager.Glintcoins);
    }

    [Fact]
    public void Home_page_asks_for_contact_details_until_the_manager_has_sent_some()
    {
        Assert.True(IsAskedForContactDetails());
        SendContactDetails(Number, Email);
        Assert.False(IsAskedForContactDetails());
    }

    [Fact]
    public void Ladder_asks_for_contact_details_until_the_manager_has_sent_some()
    {
        Assert.True(IsAskedOnLadder());
        SendContactDetails(Number, Email);
        Assert.False(IsAskedOnLadder());

        bool IsAskedOnLadder() => new FiveOverMatchClient(Game, Server.Clock).GetLadder().ShowContactDetailPopup;
    }

    [Theory]
    [InlineData("+44 7700 900123", true)]
    [InlineData("ring me!", false)]
    public void Question_reaches_the_operator_only_with_a_valid_phone_number(string number, bool isValid)
    {
        const string Question = "My bat is broken.";

        Game.Send(ApiHelper.SubmitSupportQuestion(device: new(), category: "Others", number, Question));

        string questions = Server.ExecuteCommand("questions");
        Assert.Equal(isValid, questions.Contains(Question));
        Assert.Equal(isValid, questions.Contains(number));
    }

    /// <summary>A manager's profile has a setting for e-mails about the game.</summary>
    [Fact]
    public void Operators_mailing_list_contains_a_manager_who_has_subscribed()
    {
        Game.SetProfileField(ProfileField.Email, Email);

        Game.SetProfileField(ProfileField.MailSubscription, "1");

        Assert.Equal(Email, Server.ExecuteCommand("readers"));
    }

    /// <summary>A manager's profile has a setting for e-mails about the game.</summary>
    [Fact]
    public void Operators_mailing_list_no_longer_contains_a_manager_who_has_unsubscribed()
    {
        Game.SetProfileField(ProfileField.Email, Email);
        Game.SetProfileField(ProfileField.MailSubscription, "1");

        Game.SetProfileField(ProfileField.MailSubscription, "0");

        Assert.Equal("Nobody wants e-mails about the game.", Server.ExecuteCommand("readers"));
    }
}
