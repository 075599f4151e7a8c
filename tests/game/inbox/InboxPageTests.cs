using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the assistant's messages and the requests from other managers, with canned responses.</summary>
public sealed class InboxPageTests
{
    static ScreenDriver OpenMessages(AssistantMessagesData messages, params CannedAnswer[] otherAnswers) =>
        new(new GamePage(new ToMessages(), [(ApiHelper.GetAssistantMessages(), messages), .. otherAnswers]));

    /// <summary>Opens messages that can be marked as read, and that may lead to the page with the requests.</summary>
    static ScreenDriver OpenReadableMessages(AssistantMessagesData messages) =>
        OpenMessages(
            messages,
            (ApiHelper.MarkNotificationAsRead(0), new()),
            (ApiHelper.GetPendingRequests(), new PendingRequestsData())
        );

    /// <summary>Makes the server refuse to send any more messages.</summary>
    static void StopSending(AssistantMessagesData messages) => messages.Status = ResponseStatus.Error;

    /// <summary>
    /// The response after the manager has answered a request. Accepting a challenge would create a match.
    /// </summary>
    static MatchCreationResponse AnsweredWithoutMatch => new() { MatchId = -1 };

    /// <summary>After the last message, the page asks the server for new ones, but here it gets none.</summary>
    [Fact]
    public void Last_message_disappears_once_it_has_been_read()
    {
        var message = new Notification { Message = "We have won!", PageName = PageNames.League };
        var messages = new AssistantMessagesData { Messages = [message] };
        var driver = OpenReadableMessages(messages);
        driver.See("Show me"); // the button that leads to the league

        StopSending(messages);
        driver.Tap("Got it");

        driver.See("No messages!");
        driver.DontSee("Show me");
    }

    /// <summary>The manager turns the page while the server still marks the first of three messages as read.</summary>
    [Fact]
    public void Turning_the_page_while_marking_a_message_as_read_skips_no_message()
    {
        var driver = OpenMessages(["Won", "Promoted", "Paid"], whileMarkingAsRead: TurnPage);

        driver.Tap("Got it");

        driver.See("Promoted");
        driver.See("1 of 2"); // two of the three messages are left

        static void TurnPage(ScreenDriver driver) => driver.Screen.FindDeep<MessagesView>()!.NextButton.Press();
    }

    /// <param name="whileMarkingAsRead">Called while the server handles the request to mark a message as read.</param>
    static ScreenDriver OpenMessages(string[] texts, Action<ScreenDriver> whileMarkingAsRead)
    {
        ScreenDriver driver = null!;
        var messages = texts.Select((text, i) => new Notification { Id = i + 1, Message = text });
        var answer = new CannedAnswer(ApiHelper.MarkNotificationAsRead(0).Path, _ =>
        {
            whileMarkingAsRead(driver);
            return new ApiResponse();
        });
        driver = OpenMessages(new AssistantMessagesData { Messages = [.. messages] }, answer);
        return driver;
    }

    [Fact]
    public void Visiting_the_page_of_a_message_leads_to_the_next_message()
    {
        var request = new Notification { Message = "They want to play us", PageName = PageNames.PendingRequests };
        var nextMessage = new Notification { Message = "We have won!" };
        var driver = OpenReadableMessages(new() { Messages = [request, nextMessage] });

        driver.Tap("Show me");
        driver.See("No requests"); // the page of the first message
        driver.Press(Key.Escape);

        driver.DontSee("No requests");
        driver.See("We have won!");
    }

    [Fact]
    public void Sent_challenge_is_shown_with_its_details()
    {
        var challenge = CreateChallenge(id: 5, opponent: "York Yaks");
        challenge.PitchType = "Flat pitch";
        challenge.ChallengerTeamBattingStars = 83.75f;

        var driver = OpenSentChallenges([challenge]);

        driver.See("York Yaks");
        driver.See("Flat pitch");
        driver.See("84"); // the batting stars, rounded
    }

    [Fact]
    public void Sent_challenge_disappears_when_it_is_withdrawn()
    {
        var driver = OpenSentChallenges([CreateChallenge(id: 5, opponent: "York Yaks")]);
        driver.See("York Yaks");

        driver.Tap("Withdraw");

        driver.See("No requests");
    }

    static Challenge CreateChallenge(int id, string opponent) =>
        new()
        {
            Id = id,
            MatchType = "Friendly",
            CanWithdraw = true,
            ChallengedTeam = new() { Name = opponent },
        };

    /// <summary>Opens the requests that the manager has sent. Each withdrawal removes the first of them.</summary>
    static ScreenDriver OpenSentChallenges(List<Challenge> challenges) =>
        new(
            new GamePage(
                new ToPendingRequests(),
                new CannedAnswer(ApiHelper.GetPendingRequests().Path, _ => new PendingRequestsData
                {
                    SentChallenges = [.. challenges],
                }),
                new CannedAnswer(ApiHelper.WithdrawChallenge(0).Path, _ =>
                {
                    challenges.RemoveAt(0);
                    return AnsweredWithoutMatch;
                })
            )
        );

    /// <summary>By the second press, the next challenge has taken the place of the first.</summary>
    [Fact]
    public void Double_press_withdraws_only_the_first_of_several_challenges()
    {
        var (first, second) = (CreateChallenge(id: 5, "York Yaks"), CreateChallenge(id: 6, "Bath Owls"));
        List<Challenge> challengesOnServer = [first, second];
        var driver = OpenSentChallenges(challengesOnServer);
        driver.See("York Yaks");
        driver.Settle();

        DoublePress(driver, driver.Screen.FindDeep<RequestCard>()!.Decline); // the button "Withdraw"

        driver.DontSee("York Yaks");
        driver.See("Bath Owls");
        Assert.Equal([second], challengesOnServer);
    }

    /// <summary>Presses the place of a button twice, even if the button has moved in the meantime.</summary>
    static void DoublePress(ScreenDriver driver, Node button)
    {
        var place = new SKPoint(button.ScreenArea.MidX, button.ScreenArea.MidY);
        driver.Tap(place);
        driver.Wait(.15);
        driver.Tap(place);
    }

    /// <summary>Another manager wants to swap leagues with the manager's club.</summary>
    static LeagueSwitchRequest CreateLeagueSwap() =>
        new()
        {
            Id = 4,
            UserName = "Ann",
            Team = new()
            {
                Name = "York Yaks",
                League = new() { Name = "VII.2" },
            },
            Consequences = "We would get their 2 points",
        };

    /// <summary>Another manager has asked to swap leagues.</summary>
    [Fact]
    public void Accepting_a_league_swap_asks_for_confirmation()
    {
        var swap = CreateLeagueSwap();
        var driver = OpenLeagueSwap(swap);

        driver.Tap(driver.Screen.FindDeep<RequestCard>()!.Accept);
        driver.See(swap.Consequences);
        driver.Tap("Yes");

        driver.See("No requests");
    }

    /// <summary>Another manager has asked to swap leagues.</summary>
    [Fact]
    public void League_swap_stays_open_if_the_manager_does_not_confirm_it()
    {
        var swap = CreateLeagueSwap();
        var driver = OpenLeagueSwap(swap);

        driver.Tap(driver.Screen.FindDeep<RequestCard>()!.Accept);
        driver.See(swap.Consequences);
        driver.Tap("No");

        driver.DontSee(swap.Consequences);
        driver.See(swap.Team.Name);
    }

    /// <summary>Opens the requests. The only one disappears when the manager has accepted it.</summary>
    static ScreenDriver OpenLeagueSwap(LeagueSwitchRequest swap)
    {
        List<LeagueSwitchRequest> requests = [swap];
        var driver = new ScreenDriver(
            new GamePage(
                new ToPendingRequests(),
                new CannedAnswer(ApiHelper.GetPendingRequests().Path, _ => new PendingRequestsData
                {
                    LeagueSwitchRequests = [.. requests],
                }),
                new CannedAnswer(ApiHelper.AcceptLeagueSwap(swap.Id).Path, _ =>
                {
                    requests.Clear();
                    return AnsweredWithoutMatch;
                })
            )
        );
        driver.See(swap.Team.Name);
        return driver;
    }

    /// <summary>The manager would have to give points that they need themselves.</summary>
    [Fact]
    public void Request_that_the_manager_cannot_accept_says_why()
    {
        const string WhyNotGive = "You need these points to keep your level.";
        var request = new PointsDonationRequest { DonationPoints = 20, WhyNotGive = WhyNotGive };
        var requests = new PendingRequestsData { DonationRequests = [request] };
        var driver = new ScreenDriver(
            new GamePage(new ToPendingRequests(), (ApiHelper.GetPendingRequests(), requests))
        );
        driver.See("Give 10");
        driver.Settle();

        driver.Tap(driver.Screen.FindDeep<RequestCard>()!.Accept);

        driver.See(WhyNotGive);
    }

    [Fact]
    public void Declined_request_disappears_from_the_news()
    {
        var driver = OpenNewsOfLeagueSwap("Ann wants to swap leagues");

        driver.Tap("Ann wants to swap leagues");
        driver.Tap("Decline");
        driver.See("No requests");

        driver.Tap("News");
        driver.See("No news yet.");
    }

    /// <summary>
    /// Opens the news, whose only item leads to a request. When the request is declined, the server removes both.
    /// </summary>
    static ScreenDriver OpenNewsOfLeagueSwap(string text)
    {
        var swap = CreateLeagueSwap();
        var requests = new PendingRequestsData { LeagueSwitchRequests = [swap] };
        var news = new NotificationPage
        {
            Notifications = [new() { Message = text, PageName = PageNames.PendingRequests }],
        };
        return new(
            new GamePage(
                new ToNotifications(),
                (ApiHelper.MarkNotificationAsRead(0), new()),
                new CannedAnswer(ApiHelper.GetNotifications(0).Path, _ => news),
                new CannedAnswer(ApiHelper.GetPendingRequests().Path, _ => requests),
                new CannedAnswer(ApiHelper.RejectLeagueSwap(swap.Id).Path, _ =>
                {
                    requests = new();
                    news = new();
                    return AnsweredWithoutMatch;
                })
            )
        );
    }
}
