namespace Vantrel.Game;

/// <summary>Presents a player who has just joined the manager's club.</summary>
class NewPlayerPopup(
    Player player,
    string title = "New talent!",
    string button = "Take a look",
    Icon icon = Icon.AccountSearch
) : Celebration(title, button, icon)
{
    const float PictureHeight = 590;

    // as wide as the page, to leave room for the player's bat
    readonly PlayerPicture picture = new(isFullLength: true)
    {
        Width = Screen.PageWidth - 2 * Space.Edge,
        Height = PictureHeight,
        Anchor = new(.5f, 1),
        Shift = new(0, -Space.Medium),
    };
    readonly Node light = new() { Grow = 1 };
    readonly Panel facts = new() { Gap = Space.Medium };

    /// <summary>The delay in seconds before the player appears.</summary>
    protected virtual float ArrivalDelay => .3f;

    /// <summary>
    /// A line below the player's name, such as the price or who has lent the player. Hidden if empty.
    /// </summary>
    public string Note { get; init; } = "";

    protected override Node Centerpiece => light;

    protected override Node[] BuildParts()
    {
        picture.Show(player);
        if (player.Id > 0)
        {
            var line = new PlayerLine();
            line.Show(player);
            facts.Add(line);
        }
        else
            facts.Add(new Label(player.Name, TextStyles.Title) { Align = .5f });
        if (Note != "")
            facts.Add(new Label(Note, TextStyles.Name) { Align = .5f });
        light.Add(picture);
        return [light, facts];
    }

    protected override void OnStart()
    {
        base.OnStart();
        picture.Offset = new(-Screen.PageWidth, 0);
        picture.MoveTo(default, .6f, Ease.Out, ArrivalDelay);
        AnimateIn(facts, ArrivalDelay + .5f);
    }
}
