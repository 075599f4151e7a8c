namespace Vantrel.Game;

/// <summary>
/// A sketch of a new manager's first hour, from the team's name to its first match. Each page can only be reached from the one before. The
/// sketch needs neither a game nor a server, and stores the manager's choices in five preferences of its own.
/// </summary>
public sealed partial class FirstHourScreen : KeyScreen
{
    const string Team = "TeamName", Manager = "ManagerName", Logo = "LogoNo", Region = "RegionNo", Shirt = "JerseyNo";

    static readonly string[] countries = [.. Flag.Countries];

    readonly TopBar bar = new("") { Active = false };
    readonly IconButton tasks = new(Icon.ClipboardCheck);
    readonly Node place = new() { Grow = 1 };

    /// <summary>Whether the buttons are pressed automatically, so that pictures can be taken of every page.</summary>
    public bool PlaysItself { get; init; }

    public IPreferences Preferences { get; } = new MemoryPreferences();

    string TeamName => Preferences.GetString(Team);
    int LogoNumber => Preferences.GetInt(Logo, 4);
    int RegionNumber => Preferences.GetInt(Region, 3);
    Kit Kit => Jersey.Kits[Preferences.GetInt(Shirt)];

    protected override Node Build()
    {
        bar.BackButton.Icon = Icon.Menu;
        bar.Add(tasks);
        return new() { Children = [new Backdrop(), new Column { Children = [bar, place] }] };
    }

    protected override void OnStart()
    {
        base.OnStart();
        Run(async () =>
        {
            await FormTeam();
            await PresentTeam();
            await PlanStadium();
            await OpenStadium();
            await FollowCheckList();
            await FindOpponent();
            await SetLineup();
            await Simulate();
            Back();
        });
    }

    /// <summary>Replaces the current page.</summary>
    void Bring(Node page)
    {
        place.DestroyChildren();
        place.Add(page).Alpha = 0;
        page.FadeTo(1, .25f);
    }

    /// <summary>Waits until the manager presses the button. Pressing it again does nothing.</summary>
    async Task Press(Pressable button)
    {
        var pressed = new Signal();
        button.Pressed = pressed.Set;
        if (PlaysItself)
        {
            await Seconds(2.5);
            button.Press();
        }
        await pressed.Wait();
        button.Pressed = null;
    }

    /// <summary>Shows what the assistant says, and waits until the manager has dismissed it.</summary>
    async Task Hear(string words)
    {
        var speech = Screen!.Above.Add(new Speech(words, Mood.Pointing));
        await Press(speech);
        speech.Leave();
    }

    Wait Seconds(double seconds) => Screen!.Time.RealSeconds(seconds);

    static Button Main(string text, Icon icon) => new(text) { Icon = icon, Grow = 1, Height = Space.MainButton };

    async Task FormTeam()
    {
        var form = new SignupView();
        (form.MusicButton.Active, form.SuggestTeamName.Active, form.SelectState.Active) = (false, false, false);
        (form.TeamName.Text, form.UserName.Text) = (Sample.Hawks.Name, SampleGame.Manager.UserName);
        form.Bar.BackButton.Pressed = () => Back();
        form.TeamName.Changed += _ => Tell();
        form.UserName.Changed += _ => Tell();
        form.Logos.Changed += number => Choose(Logo, number);
        form.Jerseys.Changed += number => Choose(Shirt, number);
        form.AllLogos.Pressed = () => Pick("Select logo", Logo, form.Logos.Count, form.Logos.Chosen, SignupView.DrawLogo);
        form.AllJerseys.Pressed = () => Pick("Select team jersey", Shirt, form.Jerseys.Count, form.Jerseys.Chosen, SignupView.DrawJersey);
        form.SelectCountry.Pressed = () =>
            Pick("Select country", Region, countries.Length, RegionNumber, (canvas, i, r) => SignupView.DrawCountry(canvas, countries[i], r));
        Bring(form);
        Tell();
        await Press(form.NextButton);
        Preferences.SetString(Team, form.TeamName.Text.Trim());
        Preferences.SetString(Manager, form.UserName.Text.Trim());

        void Pick(string title, string key, int count, int chosen, Action<SKCanvas, int, SKRect> draw) =>
            Screen!.Above.Add(new SelectionPopup(title, count, chosen, draw, number => Choose(key, number)));

        void Choose(string key, int number)
        {
            Preferences.SetInt(key, number);
            Tell();
        }

        void Tell()
        {
            (form.Logos.Chosen, form.Jerseys.Chosen) = (LogoNumber, Preferences.GetInt(Shirt));
            (form.Preview.Logo, form.Preview.Jersey, form.Preview.TeamName) = (form.Logos.Chosen, form.Jerseys.Chosen, form.TeamName.Text);
            form.SelectCountry.Value = form.SelectCountry.Flag = form.Preview.Home = countries[RegionNumber];
            form.NextButton.Enabled = form.TeamName.Text.Trim() != "" && form.UserName.Text.Trim() != "";
        }
    }

    /// <summary>Shows the team, then a newspaper's front page about it, then the button that leads on.</summary>
    async Task PresentTeam()
    {
        var paper = new Drawn((canvas, r) => Newspaper.Front(canvas, r, "The Evening Over", "Late edition", $"{TeamName} take the field"))
        {
            Height = 330, Kept = true, Bleed = Space.Shadow, Turn = -2, Active = false,
        };
        var next = Main("Next", Icon.ArrowRight);
        next.Active = false;
        BringTeam(next, paper);
        await Seconds(3);
        (paper.Active, paper.Scale) = (true, .3f);
        paper.ScaleTo(1, .4f, Ease.Back);
        await Seconds(2);
        next.Active = true;
        await Press(next);
    }

    void BringTeam(Button way, params Node[] below) => Bring(new Node
    {
        Children =
        [
            new NightGround { Light = (Kit.Main.Lighter(.5f), Kit.Main), LightAt = 170 },
            new Column
            {
                Gap = Space.Medium, Padding = new Inset(Space.Edge, 50, Space.Edge, Space.Large),
                Children =
                [
                    new Row { Along = .5f, Children = [new ClubCrest(LogoNumber + SignupView.FirstLogo, 230)] },
                    new ShinyText(TeamName.ToUpperInvariant(), Letter.Shout.Sized(76), Fill.Down(Palette.GoldLight, Palette.Gold), Palette.Night),
                    new Row
                    {
                        Along = .5f, Gap = Space.Medium,
                        Children =
                        [
                            new Drawn((canvas, _) => Flag.Draw(canvas, 0, 0, 54, countries[RegionNumber])) { Width = 54, Height = 36 },
                            new Label(Preferences.GetString(Manager), Letter.Title) { Shadow = true },
                        ],
                    },
                    new Drawn(DrawPlayers) { Height = 300, Kept = true, Bleed = Space.Large },
                    .. below, new Spacer(), new Row { Height = Space.MainButton, Children = [way] },
                ],
            },
        ],
    });

    void DrawPlayers(SKCanvas canvas, SKRect r)
    {
        foreach (var (i, pose) in new[] { Pose.Wait, Pose.Shoulder, Pose.Spin }.Index())
            Athlete.Draw(canvas, r.MidX + (i - 1) * 190, r.Bottom - 10, 250, Kit.Figure(i), pose);
    }
}
