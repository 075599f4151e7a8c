namespace Vantrel.Game;

/// <summary>
/// Announces the club's league for the next season: with a celebration after a promotion, with words of comfort after a
/// relegation, and otherwise with the cup that the club can win.
/// </summary>
sealed class LeagueMoveNews : News
{
    const float PlayerHeight = 250;

    /// <summary>The distance of the player's feet from the lower edge of the picture.</summary>
    const float FeetMargin = 18;

    protected override string[] Types => [PopupKind.LeagueChange];

    public override NewsPriority Priority => NewsPriority.Achievement;

    public override StoryLine GetStoryLine(NewsPopup popup)
    {
        var data = popup.LeagueOutcome;
        if (data.TrophyName == "")
            return new(Icon.TrendingDown, Palette.Blue, data.Heading, "season");
        var icon = data.Description == "" ? Icon.TrendingUp : Icon.Trophy;
        return new(icon, Palette.Lime, data.Heading, "season", data.Money);
    }

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var data = popup.LeagueOutcome;
        if (!data.HasContents)
            return;
        // only a promotion needs no further words
        bool isPromoted = data.Description == "";
        if (isPromoted)
            await controller.Show(new TrophyCelebration(data), Sounds.LevelUp);
        else
            await controller.Show(CreateAnnouncement(data, controller.Game.Shirt));
        controller.Game.Go(new ToLeague());
    }

    /// <summary>Creates the announcement for a club that has been relegated, or stays in its division.</summary>
    static AnnouncementView CreateAnnouncement(LeagueOutcomePopupData data, Shirt shirt)
    {
        bool isRelegated = data.TrophyName == "";
        var picture = new DrawnNode(
            (canvas, r) =>
            {
                if (isRelegated)
                    DrawRain(canvas, r, shirt);
                else
                    DrawCup(canvas, r, shirt, data.TrophyName);
            }
        )
        {
            IsCached = true,
        };
        return new(data.Heading, data.Description, picture, data.ActionButtonText, later: "");
    }

    /// <summary>Draws the ground in daylight, with the cup that the club can still win.</summary>
    static void DrawCup(SKCanvas canvas, SKRect r, Shirt shirt, string trophy)
    {
        float cupX = r.MidX + 110;
        float playerX = r.MidX - 130;
        using var inside = canvas.ClipTo(r, Space.Corner);
        DrawGround(canvas, r, isFloodlit: false);
        Rays.Paint(canvas, cupX, r.MidY, 230, Palette.Gold.Lighten(.3f));
        Trophy.Draw(canvas, cupX, r.MidY, r.Height * .8f, trophy);
        Athlete.Draw(canvas, playerX, r.Bottom - FeetMargin, PlayerHeight, shirt.CreateAppearance(), Pose.Wait);
    }

    /// <summary>Draws a disappointed player on a dark ground in the rain.</summary>
    static void DrawRain(SKCanvas canvas, SKRect r, Shirt shirt)
    {
        float playerX = r.MidX - 20;
        var look = shirt.CreateAppearance();
        using var inside = canvas.ClipTo(r, Space.Corner);
        DrawGround(canvas, r, isFloodlit: true);
        canvas.DrawBox(r, 0, Palette.Night.WithOpacity(.62f));
        Trophy.DrawCup(canvas, r.MidX + 150, r.Bottom - 96, 90, Metal.Silver);
        Athlete.Draw(canvas, playerX, r.Bottom - FeetMargin, PlayerHeight, look, Pose.Disappointed);
        DrawDrops(canvas, r);
    }

    static void DrawDrops(SKCanvas canvas, SKRect r)
    {
        const int DropCount = 110;
        // steps that have no common factor spread the drops over the whole picture
        const int StepX = 97;
        const int StepY = 61;
        for (int drop = 0; drop < DropCount; drop++)
        {
            float x = r.Left + drop * StepX % r.Width;
            float y = r.Top + drop * StepY % r.Height;
            canvas.DrawLine(x, y, x - 6, y + 24, SKColors.White.WithOpacity(.28f), 1.5f);
        }
    }

    static void DrawGround(SKCanvas canvas, SKRect r, bool isFloodlit)
    {
        var area = SKRect.Create(r.Left, r.Bottom - r.Width * 1.25f, r.Width, r.Width * 16 / 9);
        Arena.Draw(canvas, area, isFloodlit, pitch: false);
    }
}

/// <summary>Celebrates that the club has won the cup of its league.</summary>
sealed class LeagueCupNews : News
{
    protected override string[] Types => [PopupKind.LeagueCupWon];

    public override NewsPriority Priority => NewsPriority.Achievement;

    public override StoryLine GetStoryLine(NewsPopup popup) =>
        new(Icon.Trophy, Palette.Gold, popup.Message, "cup", popup.LeagueOutcome.Money);

    public override Task Show(NewsPopupController controller, NewsPopup popup)
    {
        popup.LeagueOutcome.Heading = popup.Message;
        var celebration = new TrophyCelebration(popup.LeagueOutcome, "Champions!")
        {
            ShareButton = controller.Game.CreateShareButton(popup.FacebookPost),
        };
        return controller.Show(celebration, Sounds.LevelUp);
    }
}

/// <summary>A celebration that shows a trophy, what it is for, and the rewards that come with it.</summary>
sealed class TrophyCelebration(LeagueOutcomePopupData data, string title = "Promoted!")
    : Celebration(title, data.ActionButtonText, Icon.Trophy)
{
    const float TrophyDelay = .25f;
    const float RewardsDelay = 1;

    readonly Node trophy = new DrawnNode(
        (canvas, r) => Trophy.Draw(canvas, r.MidX, r.MidY, Math.Min(r.Height, r.Width) * .8f, data.TrophyName)
    )
    {
        Grow = 1,
    };
    readonly Row rewards = RewardTile.CreateRow(RewardTile.For(data.Money, data.Reputation, 0));

    protected override Node Centerpiece => trophy;

    protected override Node[] BuildParts()
    {
        var heading = new Headline(data.Heading, TextStyles.BigTitle) { Align = .5f, MaxLines = 3 };
        if (data.Description != "")
            return [trophy, heading, new Paragraph(data.Description, TextStyles.Body) { Align = .5f }];
        rewards.Active = rewards.Children.Any();
        return
        [
            trophy,
            heading,
            new Paragraph(data.RewardsLabel, TextStyles.Note) { Align = .5f, Active = data.RewardsLabel != "" },
            rewards,
        ];
    }

    protected override void OnStart()
    {
        base.OnStart();
        AnimateIn(trophy, TrophyDelay);
        AnimateIn(rewards, RewardsDelay);
    }
}
