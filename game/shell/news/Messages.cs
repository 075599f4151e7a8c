namespace Vantrel.Game;

/// <summary>Messages from the server that the assistant gives to the manager.</summary>
sealed class AssistantNews : News
{
    protected override string[] Types =>
        [NewsKind.AuctionsOpen, NewsKind.FirstLoss, NewsKind.FirstBonus, NewsKind.LeagueFound, NewsKind.FormRefreshTrial];

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (game, type) = (desk.Game, popup.Type);
        Route? route = type switch
        {
            NewsKind.LeagueFound => null, NewsKind.FormRefreshTrial => new ToPlayers(ShowTrialCorvyFeatureFormRefreshVessi: true), _ => new ToAuctions(),
        };
        var mood = type switch { NewsKind.FirstLoss => Mood.Sad, NewsKind.FormRefreshTrial => Mood.Normal, _ => Mood.Happy };
        var words = new Message(popup.Message, mood);
        var view = new AssistantView(words, route == null ? "OK" : "Let's Go", isAsked: route != null);
        game.Events.Log(type + "_VESSI");
        await desk.Show(view);
        if (route == null) return;
        game.Events.Log(type + (view.Goes ? "_POSIIVE" : "_NEGATIVE"));
        if (view.Goes) game.Go(route);
    }
}

/// <summary>Shows a message from the assistant, and lets the manager go to the page that it is about.</summary>
sealed class AssistantView(Message words, string go, bool isAsked) : PopupView
{
    public bool Goes { get; private set; }

    protected override Node Build()
    {
        var there = new Button(go) { Grow = 1.2f, Pressed = () => Choose(true) };
        var row = new Row { Gap = Space.Medium };
        if (isAsked) row.Add(new Button("Not Now", ButtonKind.Secondary) { Grow = 1, Pressed = () => Choose(false) });
        row.Add(there);
        return new Column { Gap = Space.Medium, Children = [words, row] };
    }

    void Choose(bool goes)
    {
        Goes = goes;
        Leave();
    }
}

/// <summary>An announcement by the people who run the server, with a picture, a text and a link.</summary>
sealed class GenericNews : News
{
    protected override string[] Types => [NewsKind.Announcement];

    /// <summary>Urgent, because it may be another club's answer to the manager's request for a match, which then begins within a minute.</summary>
    public override Worth Worth => Worth.Call;

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (game, news) = (desk.Game, popup.GenericUniversalPopupData);
        Node picture = news.ImagePath == "" ? AnnouncementView.Sign(Icon.BullhornVariant, Palette.Orange)
            : new Picture(news.ImagePath) { FileName = "generic_" + news.ImageIdentifier };
        bool canStay = !news.MakeHimClickAtAnyCost && news.BrowserLink + news.PrefabPath != "";
        var view = new AnnouncementView("", news.ShowSpecialMessage, picture, news.ButtonText == "" ? "OK" : news.ButtonText, canStay ? "Close" : "")
        {
            PicturePressed = news.LetHimNavigateEvenOnClickingImage ? () => game.Events.Log("GENERIC_POPUP_DISMISSED_BY_CLICKING_IMAGE") : null,
        };
        if (news.MakeHimClickAtAnyCost) view.Dismissed = null;
        game.Events.Log("GENERIC_POPUP_SEEN");
        await desk.Show(view);
        game.Events.Log(view.Goes ? "GENERIC_POPUP_DISMISSED_BY_BUTTON" : "GENERIC_POPUP_DISMISSED_BY_CLICKING_CLOSE");
        if (!view.Goes) return;
        if (news is { BrowserLink: "", PrefabPath: "", ShowToastOnClickingText: not "" and var words }) game.Dialogs.ShowToast(words);
        else game.Follow(news.BrowserLink, news.PrefabPath, news.BundleData);
    }
}

/// <summary>Announces that a newer version of the game is available, or has just been installed.</summary>
sealed class UpdateNews : News
{
    protected override string[] Types => [NewsKind.NewVersion, NewsKind.Updated];

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var game = desk.Game;
        bool isThere = popup.Type == NewsKind.Updated;
        // the people who run the server may offer the new version on their website
        string website = isThere ? "" : game.Server.Website;
        string button = isThere ? "Awesome" : website == "" ? "OK" : "Update";
        var (title, words) = popup.Message.Split("\n\n", 2) is [var version, var news] ? (version, news) : ("", popup.Message);
        var view = new AnnouncementView(title, words, AnnouncementView.Sign(Icon.PackageUp, Palette.Blue), button, later: website == "" ? "" : "Later");
        // the popup stays open, so that the manager finds it when they come back from the browser
        if (website != "") view.GoButton.Pressed = () =>
        {
            game.Events.LogPurchase("UPDATE_POPUP_UPDATE_CLICKED");
            game.Server.OpenLink(website);
        };
        if (!isThere) game.Events.LogPurchase("UPDATE_POPUP_SEEN");
        await desk.Show(view);
    }
}
