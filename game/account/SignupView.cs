/*
 * Lays out the sign-up form and owns its controls, but holds no rules about the club. The controls
 * are public fields that SignupPageController fills and wires, while Build only arranges them. The
 * two static drawing methods serve both the strips here and the controller's selection popups, so
 * a choice looks the same in both.
 */
namespace Vantrel.Game;

/// <summary>The first form: the club that is being founded stands above the choices and changes with them.</summary>
public sealed class SignupView : View
{
    /// <summary>Logos are numbered from 1, and the things to choose from 0.</summary>
    public const int FirstLogo = 1;

    const float Tile = 136;
    const int LongestUserName = 20, LongestTeamName = 25;

    public readonly TopBar Bar = new("Found your club", "You can change all of this later");
    public readonly IconButton MusicButton = new(Icon.VolumeHigh);
    public readonly ClubPreview Preview = new() { Grow = 1 };
    public readonly Field UserName = new("Manager", Icon.Account) { Limit = LongestUserName };
    public readonly Field TeamName = new("Club name", Icon.ShieldHalfFull) { Limit = LongestTeamName, Grow = 1 };
    public readonly IconButton SuggestTeamName = new(Icon.DiceMultiple, Space.Field);
    public readonly ChoiceField SelectCountry = new("Country", Icon.Earth) { Grow = 1 }, SelectState = new("Region", Icon.MapMarker) { Grow = 1 };
    public readonly Choices Logos = new(Crest.Count, Tile, DrawLogo) { ToEdges = true };
    public readonly Choices Jerseys = new(Jersey.Kits.Length, Tile, DrawJersey) { ToEdges = true };
    public readonly Link AllLogos = new($"All {Crest.Count}"), AllJerseys = new($"All {Jersey.Kits.Length}");
    public readonly Button NextButton = new("Found the club") { Icon = Icon.Flag, Height = Space.MainButton, Grow = 1 };
    /// <summary>
    /// Starts inactive and shares the foot of the page with NextButton.
    /// </summary>
    public readonly Signature SignText = new() { Height = Space.MainButton, Grow = 1, Active = false };

    /// <summary>
    /// Choice 0 draws crest 1.
    /// </summary>
    public static void DrawLogo(SKCanvas canvas, int choice, SKRect r) => Crest.Draw(canvas, r.MidX, r.MidY, r.Height * .78f, choice + FirstLogo);

    /// <summary>
    /// The choice is a direct index into Jersey.Kits, so it must lie between 0 and Kits.Length - 1.
    /// </summary>
    public static void DrawJersey(SKCanvas canvas, int choice, SKRect r) => Jersey.Kits[choice].Draw(canvas, r.MidX, r.MidY, r.Height * .82f);

    protected override Node Build()
    {
        Bar.Add(MusicButton);
        return Look.Page.Of(
            Bar,
            Look.Page.Foot(NextButton, SignText),
            Preview,
            UserName,
            new Row { Gap = Space.Small, Cross = Cross.Start, Children = [TeamName, SuggestTeamName] },
            new Row { Gap = Space.Medium, Children = [SelectCountry, SelectState] },
            new Column { Children = [Line("Crest", AllLogos), Logos, Line("Jersey", AllJerseys), Jerseys] });
    }

    protected override bool OnLooseKey(KeyPress key)
    {
        // Returning false for other keys reports them as not handled.
        if (key.Key != Key.Escape) return false;
        // Presses the real button, so Escape does whatever the controller has assigned to it.
        Bar.BackButton.Press();
        return true;
    }

    /// <summary>
    /// The heading takes the spare width, which pushes the link to the far end of the row.
    /// </summary>
    static Row Line(string title, Node aside) => new() { Children = [new Heading(title) { Grow = 1 }, aside] };
}
