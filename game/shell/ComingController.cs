using System.Text.RegularExpressions;

namespace Vantrel.Game;

/// <summary>Stands in for a page that isn't built yet: it says so, and leads back.</summary>
public sealed partial class ComingController(string template) : BaseController<ComingView>
{
    public override string Template => template;

    protected override void start()
    {
        view.Bar.Title = Title(template);
        view.Words.Text = $"\"{Title(template)}\" is still being built, manager. I'll tell you as soon as you can come in!";
        view.Back.Pressed = view.Bar.BackButton.Pressed = back;
    }

    void back()
    {
        if (Page.Parent == game.popup_canvas) close();
        else if (game.getCurrentPageLayoutController() is { CanGoBack: true } frame) frame.goBack();
        else game.gotoDashboard();
    }

    /// <summary>"AlliancePageNew": "Alliance".</summary>
    static string Title(string template) => Humps().Replace(Kinds().Replace(template, ""), " ").Trim();

    [GeneratedRegex("Page|Popup|New")]
    private static partial Regex Kinds();

    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])|_")]
    private static partial Regex Humps();
}

public sealed class ComingView : View
{
    public readonly TopBar Bar = new("", "Coming soon");
    public readonly Message Words = new("", Mood.Thinking);
    public readonly Button Back = new("Back") { Grow = 1 };

    protected override bool OnLooseKey(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        Back.Press();
        return true;
    }

    protected override Node Build() => Look.Page.Of(Bar, Look.Page.Foot(Back), new Spacer(), Words, new Spacer());
}
