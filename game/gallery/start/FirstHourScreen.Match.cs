/*
 * Takes the manager from the finished stadium to a looping sketch of a match. Each step builds its
 * page, passes it to ShowPage and returns only when its last button has been pressed, so OnStart
 * can simply await one after the other. The steps read what earlier ones left behind:
 * stadiumLevel, the names, crest and shirt in Preferences, and the top bar that OpenStadium has
 * made visible. They must therefore run after the team has been formed and the stadium opened.
 */
namespace Vantrel.Game;

/// <summary>
/// The steps after the stadium: the checklist, the search for an opponent, the line-up and the match.
/// </summary>
public sealed partial class FirstHourScreen
{
    /// <summary>
    /// Shows the checklist and the league, where the assistant guides the manager from one button to the next. The
    /// manager can't join this sample league: it only leads them to their first five-over match.
    /// </summary>
    async Task FollowCheckList()
    {
        var assistant = new AssistantRemark("", Mood.Pointing);
        var stage = new Column { Grow = 1, Justify = .5f };
        // Hawks are left out because FormTeam suggests their name for the manager's own team. The
        // query is run anew by each panel: one takes the first three clubs, the other all of them.
        var clubs = Sample.Clubs.Where(club => club != Sample.Hawks);
        var ground = new GroundView { Framed = false };
        ground.Show(seats[stadiumLevel], PitchKind.Sporting, building: false);
        ShowPage(
            new Node
            {
                Clips = true,
                Children = [new DrawnNode(ClubGround.DrawLand), ground, Page.Body(new HomeFigures(), stage, assistant)],
            }
        );
        await PointTo(tasks, "Press the checklist in the bar above.");
        await ShowPanel(
            "Your first hour",
            [
                CreateStep("Form a team", isDone: true),
                CreateStep("Build a stadium", isDone: true),
                CreateStep("Join the league", isDone: false),
            ],
            CreateMainButton("OK", Icon.Check),
            advice: ""
        );
        // WaitForPress takes over the back button's handler for this step, so pressing it leads on
        // to the league instead of leaving the screen.
        await PointTo(bar.BackButton, "Now open the menu, top left: that's where the league is.");
        await ShowPanel(
            "The league",
            clubs.Take(3).Select(CreateClubLine),
            CreateMainButton("Join", Icon.Trophy),
            "Press \"Join\" to continue."
        );
        await ShowPanel(
            "Who's in it",
            clubs.Select(CreateClubLine),
            CreateMainButton("Play a five-over match", Icon.Cricket),
            "You can't join the league yet. Play five-over matches to earn reputation!"
        );

        // Advise clears the stage first, so the panel of the previous step is gone while the hand
        // points at the button.
        async Task PointTo(Pressable button, string advice)
        {
            Advise(advice);
            Screen!.TopLayer.Add(new HandPointer(button, Direction.Up));
            await WaitForPress(button);
        }

        // Advise must come before the panel is added, because it empties the stage. After the
        // press the panel stays until the next Advise or ShowPage removes it.
        async Task ShowPanel(string title, IEnumerable<Node> lines, Button button, string advice)
        {
            Advise(advice);
            stage.Add(new Panel { Children = [new Heading(title), .. lines, button] });
            await WaitForPress(button);
        }

        // An empty text hides the assistant altogether, as the first panel does with its empty
        // advice.
        void Advise(string advice)
        {
            stage.DestroyChildren();
            assistant.Text = advice;
            assistant.Active = advice != "";
        }
    }

    static Row CreateStep(string name, bool isDone) =>
        CreateLine(new IconView(isDone ? Icon.CheckCircle : Icon.CircleOutline, Palette.Lime, 44), name);

    static Row CreateClubLine(SampleClub club) => CreateLine(new ClubCrest(club.Crest, 44), club.Name);

    static Row CreateLine(Node sign, string name) =>
        new()
        {
            Gap = Space.Medium,
            Height = 56,
            Children = [sign, new Label(name, TextStyles.Name) { Grow = 1 }],
        };

    /// <summary>
    /// The search is a popup in the top layer, which ShowPage doesn't clear, so this method closes
    /// it itself before the line-up follows.
    /// </summary>
    async Task FindOpponent()
    {
        const int SecondsUntilMatch = 60;
        var find = CreateMainButton("Find an opponent", Icon.Magnify);
        ShowTeam(find);
        await WaitForPress(find);
        var search = OpenSearch();
        // StopSeconds is taken off the three seconds, so a longer stop begins sooner.
        await Delay(3 - OpponentSearchView.StopSeconds);
        await search.StopAtOpponent(
            new()
            {
                OpponentTeamName = Sample.Flames.Name,
                OpponentUserName = "Tobias Quill",
                OpponentClubLogoUrl = $"logo_{Sample.Flames.Crest}",
                OpponentTeamBattingStars = 30,
                OpponentTeamBowlingStars = 31,
                TimeLeftToSetLineup = SecondsUntilMatch,
            }
        );
        await Delay(1);
        search.PlayButton.Active = true;
        // This isn't awaited: the countdown runs beside the wait below, and the first press,
        // whether by the manager or by the countdown, ends that wait.
        search.Run(async () =>
        {
            // The delay above has already used one of the sixty seconds, so 59 are left.
            await Delay(SecondsUntilMatch - 1);
            search.PlayButton.Press();
        });
        await WaitForPress(search.PlayButton);
        search.ClosePopup();
    }

    OpponentSearchView OpenSearch()
    {
        var manager = SampleGame.Manager;
        manager.TeamName = TeamName;
        manager.UserName = Preferences.GetString(ManagerKey);
        // LogoNumber counts from zero while the logo files start at FirstLogo, so the offset is
        // added here just as in ShowTeam.
        manager.ClubLogoUrl = $"logo_{LogoNumber + SignupView.FirstLogo}";
        var search = Screen!.TopLayer.Add(new OpponentSearchView { Dismissed = () => Back() });
        search.Show(manager, 31, 30, "The bolder you bat, the more each ball may earn, or cost.");
        search.CancelButton.Pressed = () => Back();
        search.LineupButton.Active = false;
        // FindOpponent shows this button again once an opponent has been found.
        search.PlayButton.Active = false;
        return search;
    }

    async Task SetLineup()
    {
        var lineup = new BattingStep { Grow = 1 };
        var play = CreateMainButton("Start the match", Icon.Play);
        lineup.Innings.Active = false;
        lineup.Planner.Shirt = Kit;
        // The players come from the top of the squad, one for each row, so the order of
        // SampleNewSquad.Squad decides who appears.
        lineup.Show(SampleNewSquad.Squad.Take(lineup.Rows.Count), [1, 2, 2, 3, 4], powerplayOver: 0);
        ShowPage(
            new Column
            {
                Children =
                [
                    Page.Body(new Heading("Who bats when?", "Drag them to their places"), lineup),
                    Page.Footer(play),
                ],
            }
        );
        await WaitForPress(play);
    }

    /// <summary>
    /// Shows how the batsmen's aggression changes the chances of boundaries and wickets. The bowler doesn't start until
    /// the assistant has spoken.
    /// </summary>
    async Task Simulate()
    {
        var boundary = new Gauge("Boundary, %", poor: 0, great: 50) { Grow = 1 };
        // The scale is reversed, since a low chance of losing a wicket is good: 0 % is the great
        // end and 50 % the poor one.
        var wicket = new Gauge("Wicket, %", poor: 50, great: 0) { Grow = 1 };
        var bowler = new PlayerInAction { Grow = 1 };
        var batsman = new PlayerInAction { Grow = 1 };
        var aggressionName = new Label("", TextStyles.Title) { Align = .5f };
        var aggression = new ValueSlider
        {
            Minimum = 1,
            Maximum = AggressionStyles.All.Count,
            Step = 1,
            Value = 3,
        };
        var players = new Row
        {
            Grow = 1,
            Gap = 110,
            Align = Align.Stretch,
            Children = [bowler, batsman],
        };
        var chances = new Row { Gap = Space.Large, Children = [boundary, wicket] };
        var end = CreateMainButton("End of the sketch", Icon.Flag);
        // Index 8 is a player with 4.5 bowling stars and index 0 one with 5.5 batting stars, so
        // reordering the squad changes who is seen here. The inverted kit tells the bowler from
        // the batsman.
        bowler.Show(SampleNewSquad.Squad[8], Discipline.Bowling, Kit.Inverted);
        batsman.Show(SampleNewSquad.Squad[0], Discipline.Batting, Kit);
        aggression.Changed += ShowChances;
        var body = Page.Body(
            new GroundPanel { Grow = 1, Children = [players] },
            new Panel { Children = [aggressionName, aggression, chances] }
        );
        ShowPage(new Column { Children = [body, Page.Footer(end)] });
        // The slider got its value before ShowChances was subscribed, so the name and the gauges
        // have to be filled once by hand.
        ShowChances(aggression.Value);
        await ShowSpeech("Choose how boldly your batsmen play, and watch what it may earn or cost you!");
        bowler.Run(Bowl);
        await WaitForPress(end);

        // The slider counts from one, but the styles and the engine are given levels from zero:
        // the initial 3 shows the name at index 2 and passes 2 to the engine.
        void ShowChances(float level)
        {
            aggressionName.Text = AggressionStyles.All[(int)level - 1].Name;
            var (boundaryChance, wicketChance) = CaptainedMatchEngine.GetBoundaryAndWicketChance(0, level - 1);
            boundary.Show($"{boundaryChance:0}");
            wicket.Show($"{wicketChance:0}");
        }

        // The batsman moves .45 seconds after the bowler, and the next ball follows 2.5 seconds
        // later. The loop has no end, so it must be started with Run; awaiting it would keep
        // Simulate from ever reaching its last button.
        async Task Bowl()
        {
            while (true)
            {
                bowler.PlayAction();
                await Delay(.45);
                batsman.PlayAction();
                await Delay(2.5);
            }
        }
    }
}
