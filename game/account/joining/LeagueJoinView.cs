namespace Vantrel.Game;

/// <summary>Shows the way from the cup of the premier league down to where a new club begins, and the button to join a league.</summary>
public sealed class LeagueJoinView : View
{
    public readonly Button Join = new("Join league") { Icon = Icon.Trophy, Grow = 1, Height = Space.MainButton, IsDefault = false };
    public readonly IconButton BackButton = new(Icon.ChevronLeft) { Name = nameof(BackButton), Anchor = default(SKPoint), Shift = new(Space.Edge, Space.Edge) };

    static readonly string[] champions =
    [
        "That's my team up there, we are the Vantrel Premier League Champions!\nYou think you can beat me to take up my title?",
        "Good, I could use some competition.\nBut to play with the best, you need to earn your place amongst them.",
    ];

    readonly Node place = new();
    readonly Column speakers = new();
    readonly Message words = new("", Mood.Happy);
    ChampionsWord? word;
    readonly Column foot = new()
    {
        Anchor = new(0, 1), Width = Screen.PageWidth, Gap = Space.Medium, Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Large),
    };

    protected override Node Build()
    {
        speakers.Add(words);
        foot.Add(speakers);
        foot.Add(new Row { Children = [Join] });
        return new()
        {
            Solid = true,
            Children =
            [
                new NightGround { Light = (Palette.GoldLight, Palette.Gold), LightAt = 0, FillsWindow = true },
                place,
                new DrawnGround((canvas, r) =>
                    canvas.Box(r with { Top = r.Bottom - 560 }, 0,
                        Fill.Down(Palette.Night.Faint(0), Palette.Night.Faint(.92f), Palette.Night))) { FillsWindow = true },
                foot,
                BackButton,
            ],
        };
    }

    /// <summary>A tap anywhere closes the champions' message.</summary>
    protected override bool OnTap(SKPoint at)
    {
        word?.Pressed?.Invoke();
        return true;
    }

    /// <summary>Enter and Space close the champions' messages one by one. After the last one, Enter joins a league.</summary>
    protected override bool OnLooseKey(KeyPress key)
    {
        if (key.Key == Key.Escape) BackButton.Press();
        else if (word != null && key.Presses) word.Press();
        else if (key.Key != Key.Enter) return false;
        else if (words.Active) Join.Press();
        return true;
    }

    /// <param name="message">What the assistant says at the end.</param>
    /// <param name="isFirst">Whether the champions speak to the manager before.</param>
    /// <param name="play">Plays a sound.</param>
    /// <param name="log">Called with the step that the manager has reached.</param>
    public async Task Show(string logo, string message, bool isFirst, Action<string> play, Action<string> log)
    {
        (words.Text, words.Active) = (message, false);
        var stairs = place.Add(new DivisionStairs(logo));
        await stairs.ShowCup(play);
        if (isFirst) log("1_SEEN");
        foreach (var (i, text) in isFirst ? champions.Index() : [])
        {
            word = speakers.Add(new ChampionsWord(text));
            await word.Seen();
            word.Destroy();
            word = null;
            log($"{i + 1}_DISMISSED");
        }
        await stairs.GoDown(play);
        if (isFirst) log("3_DISMISSED");
        (words.Active, words.Alpha) = (true, 0);
        words.FadeTo(1, .25f);
    }
}
