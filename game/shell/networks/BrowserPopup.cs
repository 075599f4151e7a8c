namespace Vantrel.Game;

/// <summary>Something is decided in the manager's browser. The game waits for it, for as long as he wants.</summary>
sealed class BrowserPopup(string words) : PopupView
{
    /// <summary>Where the browser should be; for somebody whose browser hasn't opened.</summary>
    public volatile Uri? Page;

    protected override Node Build()
    {
        // a stray tap would lose what he is doing there
        Dismissed = null;
        return new Dialog("Continue in your browser", words, new Row { Along = .5f, Children = [new LoadingMark()] },
            new Button("Cancel", ButtonKind.Secondary) { Grow = 1, Pressed = Leave },
            new Button("Copy address", ButtonKind.Secondary) { Icon = Icon.LinkVariant, Grow = 1, Pressed = () => Copy() });
    }

    void Copy()
    {
        if (Page != null) Screen!.Clipboard.Text = Page.AbsoluteUri;
    }
}
