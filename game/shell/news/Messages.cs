namespace Vantrel.Game;

/// <summary>News from the server that the assistant announces.</summary>
sealed class AssistantNews : News
{
    protected override string[] Types =>
        [
            PopupKind.AuctionsUnlocked,
            PopupKind.FirstLoss,
            PopupKind.FirstBonus,
            PopupKind.PromotedToLeague,
            PopupKind.FormRefreshTrial,
        ];

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        string type = popup.Type;
        var route = GetRoute(type);
        var message = new AssistantMessage(popup.Message, GetMood(type));
        var view = new AssistantView(message, leadsToPage: route != null);
        game.Events.Log(type + "_VESSI");
        await controller.Show(view);
        if (route == null)
            return;
        // misspelt, but statistics already contain the event under this name
        game.Events.Log(type + (view.IsAccepted ? "_POSIIVE" : "_NEGATIVE"));
        if (view.IsAccepted)
            game.Go(route);
    }

    /// <summary>The page that the news is about. Null if it isn't about any.</summary>
    static Route? GetRoute(string type) =>
        type switch
        {
            PopupKind.PromotedToLeague => null,
            PopupKind.FormRefreshTrial => new ToSquad(PointsOutFormRefresh: true),
            _ => new ToAuctions(),
        };

    static Mood GetMood(string type) =>
        type switch
        {
            PopupKind.FirstLoss => Mood.Sad,
            PopupKind.FormRefreshTrial => Mood.Normal,
            _ => Mood.Happy,
        };
}

/// <summary>Shows a message from the assistant, and lets the manager go to the page that it is about.</summary>
sealed class AssistantView(AssistantMessage message, bool leadsToPage) : PopupView
{
    public bool IsAccepted { get; private set; }

    protected override Node Build()
    {
        var declineButton = new Button("Not Now", ButtonKind.Secondary)
        {
            Grow = 1,
            Pressed = () => CloseWith(isAccepted: false),
        };
        var acceptButton = new Button(leadsToPage ? "Let's Go" : "OK")
        {
            Grow = 1.2f,
            Pressed = () => CloseWith(isAccepted: true),
        };
        var buttons = new Row
        {
            Gap = Space.Medium,
            Children = leadsToPage ? [declineButton, acceptButton] : [acceptButton],
        };
        return new Column { Gap = Space.Medium, Children = [message, buttons] };
    }

    void CloseWith(bool isAccepted)
    {
        IsAccepted = isAccepted;
        ClosePopup();
    }
}

/// <summary>An announcement by the server's operator, with a picture, a text and a link.</summary>
sealed class AnnouncementNews : News
{
    protected override string[] Types => [PopupKind.Announcement];

    /// <summary>
    /// Urgent, because a server may announce that another club has accepted an instant match, which starts within a
    /// minute.
    /// </summary>
    public override NewsPriority Priority => NewsPriority.Urgent;

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        var news = popup.CustomPopup;
        bool hasLink = news.BrowserLink != "" || news.PageName != "";
        var view = CreateView(game, news, canClose: hasLink && !news.IsPressRequired);
        game.Events.Log("GENERIC_POPUP_SEEN");
        await controller.Show(view);
        game.Events.Log(
            view.IsAccepted ? "GENERIC_POPUP_DISMISSED_BY_BUTTON" : "GENERIC_POPUP_DISMISSED_BY_CLICKING_CLOSE"
        );
        if (!view.IsAccepted)
            return;
        if (hasLink)
            game.OpenLink(news.BrowserLink, news.PageName, news.PageArguments);
        else if (news.ToastText != "")
            game.Dialogs.ShowToast(news.ToastText);
    }

    /// <param name="canClose">Whether a second button closes the popup without following its link.</param>
    static AnnouncementView CreateView(GameManager game, CustomPopup news, bool canClose)
    {
        Node picture =
            news.ImagePath == ""
                ? AnnouncementView.CreateMedal(Icon.BullhornVariant, Palette.Orange)
                : new Picture(news.ImagePath) { FileName = "generic_" + news.ImageId };
        string buttonText = news.ButtonText == "" ? "OK" : news.ButtonText;
        var view = new AnnouncementView("", news.Message, picture, buttonText, later: canClose ? "Close" : "")
        {
            PicturePressed = news.CanPressImage
                ? () => game.Events.Log("GENERIC_POPUP_DISMISSED_BY_CLICKING_IMAGE")
                : null,
        };
        if (news.IsPressRequired)
            view.Dismissed = null;
        return view;
    }
}

/// <summary>Announces that a newer version of the game is available, or has just been installed.</summary>
sealed class UpdateNews : News
{
    protected override string[] Types => [PopupKind.UpdateAvailable, PopupKind.UpdateInstalled];

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        bool isInstalled = popup.Type == PopupKind.UpdateInstalled;
        // the server's operator may offer the new version on a website
        string website = isInstalled ? "" : game.Server.Website;
        var view = CreateView(popup.Message, isInstalled, hasDownload: website != "");
        // the popup stays open, so that the manager finds it when they come back from the browser
        if (website != "")
            view.GoButton.Pressed = () =>
            {
                game.Events.LogSalesEvent("UPDATE_POPUP_UPDATE_CLICKED");
                game.Server.OpenLink(website);
            };
        if (!isInstalled)
            game.Events.LogSalesEvent("UPDATE_POPUP_SEEN");
        await controller.Show(view);
    }

    static AnnouncementView CreateView(string message, bool isInstalled, bool hasDownload)
    {
        // a message of several paragraphs begins with a title
        string[] parts = message.Split("\n\n", 2);
        string title = parts.Length > 1 ? parts[0] : "";
        string text = parts[^1];
        var picture = AnnouncementView.CreateMedal(Icon.PackageUp, Palette.Blue);
        if (hasDownload)
            return new(title, text, picture, "Update", later: "Later");
        return new(title, text, picture, isInstalled ? "Awesome" : "OK", later: "");
    }
}
