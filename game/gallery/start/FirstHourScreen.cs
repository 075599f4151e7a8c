/*
 * Runs the whole first hour as one asynchronous sequence that OnStart sets going, in which each
 * step ends with the press of a button. ShowPage swaps the content below a lasting top bar, and
 * WaitForPress turns a button into something a step can await, or presses it itself if IsAutomatic
 * is set. The steps pass the manager's choices on through Preferences, which the properties read
 * afresh each time, and through stadiumLevel. FormTeam has to run first, because it stores the
 * names that later pages show.
 */
namespace Vantrel.Game;

/// <summary>
/// A prototype of a new manager's first hour, from naming the team to its first match. The pages follow one another in
/// a fixed order. The prototype needs neither a game nor a server, and stores the manager's choices in five preferences
/// of its own.
/// </summary>
public sealed partial class FirstHourScreen : GalleryScreen
{
    const string Team = "TeamName";
    const string ManagerKey = "ManagerName";
    const string Logo = "LogoNo";
    const string Region = "RegionNo";
    const string ShirtKey = "JerseyNo";

    /// <summary>
    /// The stored region is an index into this array, so reordering the countries changes what a
    /// stored number means.
    /// </summary>
    static readonly string[] countries = [.. Flag.Countries];

    /// <summary>
    /// Hidden while the team is formed and the stadium planned; OpenStadium shows it.
    /// </summary>
    readonly TopBar bar = new("") { Active = false };
    readonly IconButton tasks = new(Icon.ClipboardCheck);
    readonly Node pageArea = new() { Grow = 1 };

    /// <summary>Whether the buttons are pressed automatically, so that pictures can be taken of every page.</summary>
    public bool IsAutomatic { get; init; }

    public IPreferences Preferences { get; } = new MemoryPreferences();

    string TeamName => Preferences.GetString(Team);
    /// <summary>
    /// The crest and the region fall back to 4 and 3 until the manager has chosen. Both are indexes
    /// from zero.
    /// </summary>
    int LogoNumber => Preferences.GetInt(Logo, 4);
    int RegionNumber => Preferences.GetInt(Region, 3);
    /// <summary>
    /// Looked up at each use, so a page built after a new choice wears the new shirt.
    /// </summary>
    Shirt Kit => Shirts.All[Preferences.GetInt(ShirtKey)];

    protected override Node Build()
    {
        bar.BackButton.Icon = Icon.Menu;
        bar.Add(tasks);
        return new() { Children = [new PageBackground(), new Column { Children = [bar, pageArea] }] };
    }

    protected override void OnStart()
    {
        base.OnStart();
        // OnStart returns without waiting for the steps. Each await holds back the next step until
        // the current one's last button has been pressed, and Back leaves the screen after the
        // last.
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
    void ShowPage(Node page)
    {
        pageArea.DestroyChildren();
        // The page is made transparent as it is added, before the fade starts, so it doesn't flash
        // up at full strength.
        pageArea.Add(page).Alpha = 0;
        page.FadeTo(1, .25f);
    }

    /// <summary>Waits until the manager presses the button. Pressing it again does nothing.</summary>
    async Task WaitForPress(Pressable button)
    {
        var pressed = new Signal();
        // This replaces any handler the button already has, so a button passed here can't keep an
        // action of its own. It must be set before the automatic press below, which would
        // otherwise be lost.
        button.Pressed = pressed.Set;
        if (IsAutomatic)
        {
            await Delay(2.5);
            button.Press();
        }
        // In automatic mode the press has already happened by now, so this relies on the signal
        // staying set until someone waits for it.
        await pressed.Wait();
        button.Pressed = null;
    }

    /// <summary>Shows what the assistant says, and waits until the manager has dismissed it.</summary>
    async Task ShowSpeech(string words)
    {
        var speech = Screen!.TopLayer.Add(new AssistantSpeech(words, Mood.Pointing));
        await WaitForPress(speech);
        // The animation isn't awaited, so the next step begins while the speech is still leaving.
        speech.AnimateOut();
    }

    /// <summary>
    /// Needs Screen, so it can be used only in steps that run once the screen has started.
    /// </summary>
    Wait Delay(double seconds) => Screen!.Time.RealSeconds(seconds);

    static Button CreateMainButton(string text, Icon icon) =>
        new(text)
        {
            Icon = icon,
            Grow = 1,
            Height = Space.MainButton,
        };

    /// <summary>Lets the manager choose the names, the crest, the shirt and the country of the team.</summary>
    async Task FormTeam()
    {
        var form = new SignupView();
        form.MusicButton.Active = false;
        form.SuggestNameButton.Active = false;
        form.RegionField.Active = false;
        // Suggested names make the form valid from the start, so the manager, or the automatic
        // press, can go on without typing.
        form.TeamName.Text = Sample.Hawks.Name;
        form.ManagerName.Text = SampleGame.Manager.UserName;
        form.Bar.BackButton.Pressed = () => Back();
        form.TeamName.Changed += _ => ShowChoices(form);
        form.ManagerName.Changed += _ => ShowChoices(form);
        // Crest, shirt and country are stored as soon as they are chosen, whereas the names are
        // stored only after the Next button.
        form.Logos.Changed += number => Choose(form, Logo, number);
        form.ShirtPicker.Changed += number => Choose(form, ShirtKey, number);
        form.AllLogos.Pressed = () =>
            OpenSelection("Select logo", form.Logos.Count, form.Logos.SelectedIndex, SignupView.DrawLogo, Logo);
        form.AllShirts.Pressed = () =>
            OpenSelection(
                "Select shirt",
                form.ShirtPicker.Count,
                form.ShirtPicker.SelectedIndex,
                SignupView.DrawShirt,
                ShirtKey
            );
        // RegionNumber is read when the field is pressed, so the popup opens on the latest choice.
        form.CountryField.Pressed = () =>
            OpenSelection("Select country", countries.Length, RegionNumber, DrawCountry, Region);
        ShowPage(form);
        ShowChoices(form);
        await WaitForPress(form.NextButton);
        // Trimmed in the same way as in ShowChoices, which disables the button for blank names, so
        // what is stored matches what was checked.
        Preferences.SetString(Team, form.TeamName.Text.Trim());
        Preferences.SetString(ManagerKey, form.ManagerName.Text.Trim());

        // The key alone decides which preference the popup changes; its callback goes through
        // Choose, so the form is refreshed too.
        void OpenSelection(string title, int count, int chosen, Action<SKCanvas, int, SKRect> draw, string key) =>
            Screen!.TopLayer.Add(new SelectionPopup(title, count, chosen, draw, number => Choose(form, key, number)));

        static void DrawCountry(SKCanvas canvas, int number, SKRect r) =>
            SignupView.DrawCountry(canvas, countries[number], r);
    }

    /// <param name="key">The preference that stores the choice.</param>
    void Choose(SignupView form, string key, int number)
    {
        // Stored first, because ShowChoices reads the choices back from the preferences.
        Preferences.SetInt(key, number);
        ShowChoices(form);
    }

    /// <summary>
    /// Brings the whole form in line with the preferences and the typed names, whichever of them
    /// has changed. The pickers are set before the preview, which takes its crest and shirt from
    /// them.
    /// </summary>
    void ShowChoices(SignupView form)
    {
        string country = countries[RegionNumber];
        form.Logos.SelectedIndex = LogoNumber;
        form.ShirtPicker.SelectedIndex = Preferences.GetInt(ShirtKey);
        form.CountryField.Value = country;
        form.CountryField.Flag = country;
        form.Preview.Logo = form.Logos.SelectedIndex;
        form.Preview.Shirt = form.ShirtPicker.SelectedIndex;
        form.Preview.TeamName = form.TeamName.Text;
        form.Preview.Location = country;
        // A name of nothing but spaces counts as empty and keeps the button disabled.
        form.NextButton.Enabled = form.TeamName.Text.Trim() != "" && form.ManagerName.Text.Trim() != "";
    }

    /// <summary>Shows the team, then a newspaper's front page about it, then a button to continue.</summary>
    async Task PresentTeam()
    {
        var paper = new DrawnNode(
            (canvas, r) =>
                Newspaper.DrawFrontPage(canvas, r, "The Evening Over", "Late edition", $"{TeamName} take the field")
        )
        {
            Height = 330,
            IsCached = true,
            Bleed = Space.Shadow,
            Rotation = -2,
            Active = false,
        };
        var next = CreateMainButton("Next", Icon.ArrowRight);
        // The button appears after 3 + 2 = 5 seconds, once the paper has landed. In automatic mode
        // WaitForPress adds its own 2.5 seconds, so the page lasts about 7.5.
        next.Active = false;
        ShowTeam(next, paper);
        await Delay(3);
        paper.Active = true;
        paper.Scale = .3f;
        // Ease.Back grows the paper slightly beyond its full size before it settles.
        paper.ScaleTo(1, .4f, Ease.Back);
        await Delay(2);
        next.Active = true;
        await WaitForPress(next);
    }

    /// <summary>Shows the team's crest, its name, its manager and three of its players.</summary>
    void ShowTeam(Button button, params Node[] below)
    {
        var background = new NightBackground { Light = (Kit.Main.Lighten(.5f), Kit.Main), LightY = 170 };
        var crest = new ClubCrest(LogoNumber + SignupView.FirstLogo, 230);
        var name = new ShinyText(
            TeamName.ToUpperInvariant(),
            TextStyles.Huge.WithSize(76),
            Fill.Vertical(Palette.GoldLight, Palette.Gold),
            Palette.Night
        );
        var flag = new DrawnNode((canvas, _) => Flag.Draw(canvas, 0, 0, 54, countries[RegionNumber]))
        {
            Width = 54,
            Height = 36,
        };
        var manager = new Label(Preferences.GetString(ManagerKey), TextStyles.Title) { Shadow = true };
        var players = new DrawnNode(DrawPlayers)
        {
            Height = 300,
            IsCached = true,
            Bleed = Space.Large,
        };
        // PresentTeam puts its newspaper below the players, while FindOpponent adds nothing there.
        // The spacer takes up the remaining height, which keeps the button at the bottom in both
        // cases.
        var page = new Column
        {
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, 50, Space.Edge, Space.Large),
            Children =
            [
                new Row { Justify = .5f, Children = [crest] },
                name,
                new Row
                {
                    Justify = .5f,
                    Gap = Space.Medium,
                    Children = [flag, manager],
                },
                players,
                .. below,
                new Spacer(),
                new Row { Height = Space.MainButton, Children = [button] },
            ],
        };
        ShowPage(new Node { Children = [background, page] });
    }

    void DrawPlayers(SKCanvas canvas, SKRect r)
    {
        // The three players stand at -190, 0 and +190 from the middle, since i runs from 0 to 2.
        // The same i is passed on as the number for the shirt.
        foreach (var (i, pose) in new[] { Pose.Wait, Pose.BatOnShoulder, Pose.Spin }.Index())
            Athlete.Draw(canvas, r.MidX + (i - 1) * 190, r.Bottom - 10, 250, Kit.CreateAppearance(i), pose);
    }
}
