/*
 * Arranges the social sign-up page: a drawn tunnel behind, the welcome and buttons in a column,
 * and two icon buttons in the upper corners. Build places the fields, and SocialSignupController
 * gives them their behaviour.
 */
namespace Vantrel.Game;

/// <summary>
/// Lets the manager sign in with a social network. The background shows the players' tunnel to the ground.
/// </summary>
public sealed class SocialSignupView : View
{
    /// <summary>
    /// Empty at first. The controller adds a button for each network when the page starts.
    /// </summary>
    public readonly Column NetworkButtons = new() { Gap = Space.Medium };

    public readonly Button AlreadyHaveAccount = new("I have a club", ButtonKind.Secondary);
    public readonly Link ForgotPassword = new("Forgot your password?");
    /// <summary>
    /// Anchored to the upper right corner, so the horizontal shift is negative to move it inwards.
    /// </summary>
    public readonly IconButton MusicButton = new(Icon.VolumeHigh)
    {
        Anchor = new(1, 0),
        Shift = new(-Space.Edge, Space.Edge),
    };

    /// <summary>Explains why the manager needs an account.</summary>
    public readonly IconButton InfoButton = new(Icon.InformationVariant)
    {
        Name = nameof(InfoButton),
        Anchor = default(SKPoint),
        Shift = new(Space.Edge, Space.Edge),
    };

    protected override Node Build()
    {
        var welcome = new AssistantMessage(
            "Welcome! Before we start: who are you? Log in with an account you already have, and you can manage your new club from any "
                + "machine.",
            Mood.Happy
        );
        var buttons = new Column
        {
            Gap = Space.Medium,
            Children = [NetworkButtons, AlreadyHaveAccount, new Row { Justify = .5f, Children = [ForgotPassword] }],
        };
        // The spacer between the game's name and the welcome takes the free height, which keeps
        // the buttons near the lower edge.
        var contents = new Column
        {
            Padding = new Inset(Space.Edge, 92, Space.Edge, Space.Large),
            Children = [ShinyText.NameOfGame(), new Spacer(), welcome, buttons],
        };
        var background = new DrawnBackground((canvas, _) => DrawTunnel(canvas)) { FillsWindow = true };
        // The background comes first so that the others are drawn over it.
        return new() { BlocksPointer = true, Children = [background, contents, MusicButton, InfoButton] };
    }

    static void DrawTunnel(SKCanvas canvas)
    {
        Tunnel.Draw(canvas, 1, Palette.GoldLight);
        Tunnel.DrawNight(canvas, Palette.GoldLight);
    }
}
