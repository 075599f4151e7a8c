namespace Vantrel.Game;

/// <summary>
/// The steps after the stadium: the checklist, the search for an opponent, the line-up and the match.
/// </summary>
public sealed partial class FirstHourScreen
{
    /// <summary>
    /// Shows the checklist and the league, where the assistant guides the manager from one button to the next.
    /// </summary>
    async Task FollowCheckList()
    {
        var assistant = new AssistantRemark("", Mood.Pointing);
        var stage = new Column { Grow = 1, Justify = .5f };
        var clubs = Sample.Clubs.Where(club => club != Sample.Hawks);
        var ground = new GroundView { Framed = false };
        var ok = CreateMainButton("OK", Icon.Check);
        var join = CreateMainButton("Join", Icon.Trophy);
        var play = CreateMainButton("Play a five-over match", Icon.Cricket);
        ground.Show(seats[stadiumLevel], PitchKind.Sporting, building: false);
        ShowPage(
            new Node
            {
                Clips = true,
                Children = [new DrawnNode(ClubGround.DrawLand), ground, Page.Body(new HomeFigures(), stage, assistant)],
            }
        );
        await Ask("Press the checklist in the bar above.", tasks);
        await Ask(
            "",
            ok,
            "Your first hour",
            Step("Form a team", true),
            Step("Build a stadium", true),
            Step("Join the league", false)
        );
        await Ask("Now open the menu, top left: that's where the league is.", bar.BackButton);
        await Ask("Press \"Join\" to continue.", join, "The league", [.. clubs.Take(3).Select(Club)]);
        await Ask(
            "You can't join the league yet. Play five-over matches to earn reputation!",
            play,
            "Who's in it",
            [.. clubs.Select(Club)]
        );

        async Task Ask(string text, Pressable button, string title = "", params Node[] lines)
        {
            stage.DestroyChildren();
            assistant.Text = text;
            assistant.Active = text != "";
            if (title == "")
                Screen!.TopLayer.Add(new HandPointer(button, Direction.Up));
            else
                stage.Add(new Panel { Children = [new Heading(title), .. lines, button] });
            await WaitForPress(button);
        }

        static Row Step(string name, bool isDone) =>
            Line(new IconView(isDone ? Icon.CheckCircle : Icon.CircleOutline, Palette.Lime, 44), name);

        static Row Club(SampleClub club) => Line(new ClubCrest(club.Crest, 44), club.Name);

        static Row Line(Node sign, string name) =>
            new()
            {
                Gap = Space.Medium,
                Height = 56,
                Children = [sign, new Label(name, TextStyles.Name) { Grow = 1 }],
            };
    }

    async Task FindOpponent()
    {
        const int Batting = 31;
        const int Bowling = 30;
        const int UntilMatch = 60;
        var find = CreateMainButton("Find an opponent", Icon.Magnify);
        ShowTeam(find);
        await WaitForPress(find);
        var own = SampleGame.Manager;
        var opponent = Sample.Flames;
        own.TeamName = TeamName;
        own.UserName = Preferences.GetString(ManagerKey);
        own.ClubLogoUrl = $"logo_{LogoNumber + SignupView.FirstLogo}";
        var search = Screen!.TopLayer.Add(new OpponentSearchView { Dismissed = () => Back() });
        search.Show(own, Batting, Bowling, "The bolder you bat, the more each ball may earn, or cost.");
        search.CancelButton.Pressed = () => Back();
        search.LineupButton.Active = false;
        search.PlayButton.Active = false;
        await Delay(3 - OpponentSearchView.StopSeconds);
        await search.StopAtOpponent(
            new()
            {
                OpponentTeamName = opponent.Name,
                OpponentUserName = "Tobias Quill",
                OpponentClubLogoUrl = $"logo_{opponent.Crest}",
                OpponentTeamBattingStars = Bowling,
                OpponentTeamBowlingStars = Batting,
                TimeLeftToSetLineup = UntilMatch,
            }
        );
        await Delay(1);
        search.PlayButton.Active = true;
        search.Run(async () =>
        {
            await Delay(UntilMatch - 1);
            search.PlayButton.Press();
        });
        await WaitForPress(search.PlayButton);
        search.ClosePopup();
    }

    async Task SetLineup()
    {
        var lineup = new BattingStep { Grow = 1 };
        var play = CreateMainButton("Start the match", Icon.Play);
        lineup.Innings.Active = false;
        lineup.Planner.Shirt = Kit;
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
        var boundary = new Gauge("Boundary, %", 0, 50) { Grow = 1 };
        var wicket = new Gauge("Wicket, %", 50, 0) { Grow = 1 };
        var bowler = new PlayerInAction { Grow = 1 };
        var batsman = new PlayerInAction { Grow = 1 };
        var aggressionName = new Label("", TextStyles.Title) { Align = .5f };
        var boldness = new ValueSlider
        {
            Minimum = 1,
            Maximum = AggressionStyles.All.Count,
            Step = 1,
            Value = 3,
        };
        var end = CreateMainButton("End of the sketch", Icon.Flag);
        bowler.Show(SampleNewSquad.Squad[8], Discipline.Bowling, Kit.Inverted);
        batsman.Show(SampleNewSquad.Squad[0], Discipline.Batting, Kit);
        boldness.Changed += ShowLevel;
        ShowPage(
            new Column
            {
                Children =
                [
                    Page.Body(
                        new GroundPanel
                        {
                            Grow = 1,
                            Children =
                            [
                                new Row
                                {
                                    Grow = 1,
                                    Gap = 110,
                                    Align = Align.Stretch,
                                    Children = [bowler, batsman],
                                },
                            ],
                        },
                        new Panel
                        {
                            Children =
                            [
                                aggressionName,
                                boldness,
                                new Row { Gap = Space.Large, Children = [boundary, wicket] },
                            ],
                        }
                    ),
                    Page.Footer(end),
                ],
            }
        );
        ShowLevel(boldness.Value);
        await ShowSpeech("Choose how boldly your batsmen play, and watch what it may earn or cost you!");
        bowler.Run(Bowl);
        await WaitForPress(end);

        void ShowLevel(float level)
        {
            aggressionName.Text = AggressionStyles.All[(int)level - 1].Name;
            var (boundaryChance, wicketChance) = CaptainedMatchEngine.GetBoundaryAndWicketChance(0, level - 1);
            boundary.Show($"{boundaryChance:0}");
            wicket.Show($"{wicketChance:0}");
        }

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
