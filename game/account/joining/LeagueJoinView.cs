namespace Vantrel.Game;

/// <summary>
/// Shows all divisions, from the premier league down to the qualifiers where new clubs start, with a button for joining
/// a league.
/// </summary>
public sealed class LeagueJoinView : View
{
    public readonly Button JoinButton = new("Join league")
    {
        Icon = Icon.Trophy,
        Grow = 1,
        Height = Space.MainButton,
        IsDefault = false,
    };
    public readonly IconButton BackButton = new(Icon.ChevronLeft)
    {
        Name = nameof(BackButton),
        Anchor = default(SKPoint),
        Shift = new(Space.Edge, Space.Edge),
    };

    static readonly string[] championTexts =
    [
        "That's my team up there. We are the Vantrel Premier League champions!\nYou think you can beat me and take my title?",
        "Good, I could use some competition.\nBut to play with the best, you need to earn your place amongst them.",
    ];

    readonly Node stairsArea = new();
    readonly Column messages = new();
    readonly AssistantMessage assistantMessage = new("", Mood.Happy);
    ChampionMessage? championMessage;
    readonly Column footer = new()
    {
        Anchor = new(0, 1),
        Width = Screen.PageWidth,
        Gap = Space.Medium,
        Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Large),
    };

    protected override Node Build()
    {
        messages.Add(assistantMessage);
        footer.Add(messages);
        footer.Add(new Row { Children = [JoinButton] });
        var background = new NightBackground
        {
            Light = (Palette.GoldLight, Palette.Gold),
            LightY = 0,
            FillsWindow = true,
        };
        var shade = new DrawnBackground(DrawShade) { FillsWindow = true };
        return new() { BlocksPointer = true, Children = [background, stairsArea, shade, footer, BackButton] };
    }

    /// <summary>Darkens the lower end of the stairs, so that the texts in front of them can be read.</summary>
    static void DrawShade(SKCanvas canvas, SKRect area)
    {
        var shadedArea = new SKRect(area.Left, area.Bottom - 560, area.Right, area.Bottom);
        var fill = Fill.Vertical(Palette.Night.WithOpacity(0), Palette.Night.WithOpacity(.92f), Palette.Night);
        canvas.DrawBox(shadedArea, 0, fill);
    }

    /// <summary>A tap anywhere closes the champions' message.</summary>
    protected override bool OnTap(SKPoint at)
    {
        championMessage?.Pressed?.Invoke();
        return true;
    }

    /// <summary>
    /// Enter and Space close the champions' messages one by one. After the last one, Enter joins a league.
    /// </summary>
    protected override bool OnUnhandledKey(KeyPress key)
    {
        if (key.Key == Key.Escape)
            BackButton.Press();
        else if (championMessage != null && key.PressesButtons)
            championMessage.Press();
        else if (key.Key != Key.Enter)
            return false;
        else if (assistantMessage.Active)
            JoinButton.Press();
        return true;
    }

    /// <param name="message">What the assistant says at the end.</param>
    /// <param name="meetsChampions">Whether the champions speak before the assistant.</param>
    /// <param name="play">Plays a sound.</param>
    /// <param name="log">Called with the step that the manager has reached.</param>
    public async Task Show(string logo, string message, bool meetsChampions, Action<string> play, Action<string> log)
    {
        assistantMessage.Text = message;
        assistantMessage.Active = false;
        var stairs = stairsArea.Add(new DivisionStairs(logo));
        await stairs.AnimateTrophy(play);
        if (meetsChampions)
            await ShowChampionMessages(log);
        await stairs.AnimateDescent(play);
        if (meetsChampions)
            log("3_DISMISSED");
        assistantMessage.Active = true;
        assistantMessage.Alpha = 0;
        assistantMessage.FadeTo(1, .25f);
    }

    async Task ShowChampionMessages(Action<string> log)
    {
        log("1_SEEN");
        foreach (var (i, text) in championTexts.Index())
        {
            championMessage = messages.Add(new ChampionMessage(text));
            await championMessage.UntilDismissed();
            championMessage.Destroy();
            championMessage = null;
            log($"{i + 1}_DISMISSED");
        }
    }
}
