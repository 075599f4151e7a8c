namespace Vantrel.Game;

/// <summary>Asks whether the manager likes the game, and tells the people who run the server.</summary>
static class OpinionPoll
{
    /// <param name="title">The title that the server has chosen.</param>
    /// <param name="from">The page that asked for the rating, or empty if the server did.</param>
    public static async Task Ask(GameManager game, string title, string from = "")
    {
        bool? enjoysGame = await AskQuestion("Hello!\nEnjoying Vantrel?", "No", "Yes", step: 1);
        if (enjoysGame == false)
            AskForFeedback(game, from);
        if (enjoysGame != true)
            return;

        bool? wantsToRate = await AskQuestion("Rate us as one of the best cricket games?", "Later", "Sure!", step: 2);
        if (wantsToRate == true)
            await Rate(game, from);
        else if (wantsToRate == false)
            SendRating(game, StarsPopup.MaxStars, isLater: true, from);

        // returns null if the question is closed without an answer
        async Task<bool?> AskQuestion(string question, string no, string yes, int step)
        {
            string? answer = await game.Dialogs.Ask(title, question, no, yes);
            if (answer == null)
                return null;
            bool isYes = answer == yes;
            game.Events.Log($"RATE_{step}_{(isYes ? "POSITIVE" : "NEGATIVE")}_CLICKED");
            return isYes;
        }
    }

    /// <summary>Leads a manager who doesn't enjoy the game to the page where they can say why.</summary>
    static void AskForFeedback(GameManager game, string from)
    {
        SendRating(game, stars: 1, isLater: false, from);
        game.Go(new ToSupport());
        game.Dialogs.ShowToast("Please send your feedback to whoever runs this server.", 6);
    }

    /// <summary>Sends a rating that the manager hasn't chosen as such, but which follows from their answers.</summary>
    /// <param name="isLater">Whether the manager wants to be asked again.</param>
    static void SendRating(GameManager game, int stars, bool isLater, string from) =>
        game.Server.SendAndForget(ApiHelper.SubmitAppRating(stars, isRedirectedToStore: false, isLater, from));

    public static async Task AskAfterLevelUp(GameManager game)
    {
        const string Yes = "Go";
        const string Later = "Not now";
        const string No = "Never";
        string? answer = await game.Dialogs.Ask(
            "Woohoo! Another milestone in your Vantrel career!",
            "We look forward to making the Vantrel experience even better, and a 5-star rating will be the best motivation for us!",
            No,
            Later,
            Yes
        );
        var (eventName, ratingAnswer) = answer switch
        {
            Yes => ("RATE_US_GO", RatingAnswer.Yes),
            No => ("RATE_US_NEVER", RatingAnswer.Never),
            _ => ("RATE_US_NOTNOW", RatingAnswer.NotNow),
        };
        game.Events.Log(eventName);
        game.Server.SendAndForget(ApiHelper.SendRatingAnswer(ratingAnswer));
        if (answer == Yes)
            await Rate(game, "manager_level_up");
    }

    static async Task Rate(GameManager game, string from)
    {
        var popup = game.Show(new StarsPopup());
        await popup.UntilClosed();
        if (popup.ChosenStars is not { } stars)
            return;
        var request = ApiHelper.SubmitAppRating(stars, isRedirectedToStore: true, setDisabledTill: false, from);
        var response = await game.Page!.Request(request);
        // thank the manager only if the server has received the rating
        if (response != null)
            game.Dialogs.ShowToast("Thank you!");
    }
}

/// <summary>Asks for the manager's opinion when the server wants to know it.</summary>
sealed class OpinionNews : News
{
    protected override string[] Types => [PopupKind.RatingRequest];

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        await OpinionPoll.Ask(controller.Game, popup.Message);
        controller.Game.Frame?.WasInterrupted = true;
    }
}

/// <summary>Lets the manager choose from one to five stars.</summary>
sealed class StarsPopup : PopupView
{
    public const int MaxStars = 5;

    /// <summary>The number of stars. Null if the manager hasn't chosen any.</summary>
    public int? ChosenStars { get; private set; }

    protected override Node Build()
    {
        var numbers = Enumerable.Range(1, MaxStars);
        var stars = numbers.Select(number => new Star(number) { Pressed = () => Choose(number) });
        return new Dialog(
            "How many stars?",
            "Whoever runs this server will see your rating.",
            new Row
            {
                Gap = Space.Small,
                Justify = .5f,
                Children = [.. stars],
            },
            new Button("Not now", ButtonKind.Secondary) { Grow = 1, Pressed = ClosePopup }
        );
    }

    void Choose(int stars)
    {
        ChosenStars = stars;
        ClosePopup();
    }

    sealed class Star : PressableArea
    {
        const float Size = 108;

        readonly int number;

        public Star(int number)
        {
            this.number = number;
            Name = $"{number} stars";
            Width = Size;
            Height = Size;
            Corner = Space.Corner;
        }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.DrawIcon(Icon.Star, W / 2, H / 2, Size * 1.05f, Palette.Gold);
            canvas.DrawText($"{number}", W / 2, H / 2 + 6, TextStyles.Figure.WithColor(Palette.Ink), .5f);
        }
    }
}
