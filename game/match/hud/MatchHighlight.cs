namespace Vantrel.Game;

/// <summary>Describes how a moment of a match is celebrated, such as a six, a wicket or a fifty.</summary>
/// <param name="Text">The headline, such as "Six!".</param>
/// <param name="Note">The line below the headline, such as the player's name and figures.</param>
/// <param name="Picture">A picture that stands at the bottom of its area, and fills its height.</param>
/// <param name="Sound">The name of the sound to play, or empty if the sounds of the ground are enough.</param>
/// <param name="Share">The title and text for sharing a screenshot, and the player it is about. Null if the moment
/// can't be shared.</param>
sealed record MatchHighlight(
    string Text,
    string Note,
    SKColor Color,
    Sprites.Sprite Picture,
    float Seconds = 1.1f,
    string Sound = "",
    (string Title, string Message, Player? Player)? Share = null
)
{
    const float LongSeconds = 2.1f;
    const float SecondsToShare = 3;

    /// <summary>
    /// If a player's name has more characters than this, only his surname is shown, to leave room for the runs.
    /// </summary>
    const int MaxNameLength = 26;

    public bool IsGreat => Seconds >= LongSeconds;

    /// <summary>Celebrates a four, a six or a wicket. A third wicket in a row is celebrated as a hat-trick.</summary>
    public static MatchHighlight OfBall(Match match, MatchEvent ball)
    {
        if (ball.EventType != EventKind.Out)
            return OfBoundary(match, ball);
        return match.IsHatTrick(ball) ? OfHatTrick(match, ball) : OfWicket(match, ball);
    }

    static MatchHighlight OfBoundary(Match match, MatchEvent ball)
    {
        var innings = match.InningsOf(ball);
        string figures = DescribeFigures(innings, ball.BatsmanId);
        return ball.Runs == 6
            ? new("Six!", figures, Palette.Violet, CreateBatsmanPicture(match, innings, ball.BatsmanId, Pose.Pull))
            : new(
                "Four!",
                figures,
                Palette.Blue,
                CreateBatsmanPicture(match, innings, ball.BatsmanId, Pose.CoverDrive)
            );
    }

    static MatchHighlight OfHatTrick(Match match, MatchEvent ball) =>
        new(
            "Hat-trick!",
            $"{GetPlayerName(match, ball.BowlerId)}, three in a row",
            Palette.Gold,
            CreateBowlerPicture(match, match.InningsOf(ball), ball.BowlerId),
            Seconds: LongSeconds,
            Sound: Sounds.LevelUp
        );

    static MatchHighlight OfWicket(Match match, MatchEvent ball)
    {
        var innings = match.InningsOf(ball);
        int batsmanId = ball.RunOutBatsmanId != 0 ? ball.RunOutBatsmanId : ball.BatsmanId;
        string text = ball.ModeOfDismissal switch
        {
            _ when ball.IsRunOut() => "Run out!",
            Dismissal.Bowled => "Bowled!",
            Dismissal.LegBefore => "LBW!",
            Dismissal.Caught or Dismissal.CaughtBehind => "Caught!",
            Dismissal.Stumped => "Stumped!",
            _ => "Wicket!",
        };
        bool showsStumps = ball.IsRunOut() || ball.ModeOfDismissal is Dismissal.Bowled or Dismissal.Stumped;
        return new(
            text,
            DescribeFigures(innings, batsmanId),
            Palette.Red,
            showsStumps ? DrawStumps : CreateBatsmanPicture(match, innings, batsmanId, Pose.Dismissed),
            Seconds: 1.3f
        );
    }

    static void DrawStumps(SKCanvas canvas, SKRect area) =>
        Equipment.DrawStumps(canvas, area.MidX, area.Bottom, area.Height * .8f, hit: .8f);

    /// <summary>
    /// Celebrates a milestone of a batsman, a bowler or a partnership. Null if the event isn't one. The scorecards must
    /// already include the event.
    /// </summary>
    public static MatchHighlight? OfFeat(Match match, MatchEvent feat)
    {
        switch (feat.EventType)
        {
            case EventKind.Fifty:
                string fiftyMessage = $"{GetPlayerName(match, feat.BatsmanId)} scores a fifty! Well played!";
                return OfBattingMilestone(match, feat, "Fifty!", "HALF-CENTURY", fiftyMessage);
            case EventKind.Century:
                string centuryMessage = $"That's a CENTURY for {GetPlayerName(match, feat.BatsmanId)}! What a player!";
                return OfBattingMilestone(match, feat, "Century!", "CENTURY", centuryMessage);
            case EventKind.WicketHaul:
                return OfWicketHaul(match, feat);
            default:
                int runs = match.GetPartnershipMilestone(feat);
                return runs > 0 ? OfPartnership(match, runs) : null;
        }
    }

    static MatchHighlight OfBattingMilestone(
        Match match,
        MatchEvent milestone,
        string text,
        string shareTitle,
        string shareMessage
    )
    {
        var innings = match.InningsOf(milestone);
        return new(
            text,
            DescribeFigures(innings, milestone.BatsmanId),
            Palette.Gold,
            CreateBatsmanPicture(match, innings, milestone.BatsmanId, Pose.RaiseBat),
            Seconds: SecondsToShare,
            Sound: Sounds.LevelUp,
            Share: (shareTitle, shareMessage, match.GetPlayer(milestone.BatsmanId))
        );
    }

    static MatchHighlight? OfWicketHaul(Match match, MatchEvent haul)
    {
        var innings = match.InningsOf(haul);
        var bowler = innings.BowlingScoreCard.Find(record => record.PlayerId == haul.BowlerId);
        if (bowler == null)
            return null;
        string shareMessage = $"That's a {bowler.Wickets}-wicket haul for {bowler.PlayerName}! Brilliant stuff!";
        return new(
            $"{bowler.Wickets} wickets!",
            $"{bowler.PlayerName} {bowler.Figures}",
            Palette.Gold,
            CreateBowlerPicture(match, innings, haul.BowlerId),
            Seconds: SecondsToShare,
            Sound: Sounds.LevelUp,
            Share: ("WICKET HAUL", shareMessage, match.GetPlayer(haul.BowlerId))
        );
    }

    /// <param name="runs">The number of runs that the current partnership has reached.</param>
    static MatchHighlight OfPartnership(Match match, int runs)
    {
        var innings = match.GetCurrentInnings();
        var pair = innings.Partnerships[^1];
        string fullNames = $"{pair.Player1.PlayerName} and {pair.Player2.PlayerName}";
        return new(
            $"{runs} together!",
            $"{GetLastName(innings, pair.Player1)} and {GetLastName(innings, pair.Player2)}",
            Palette.Gold,
            PlaceSideBySide(
                CreateBatsmanPicture(match, innings, pair.Player1.PlayerId, Pose.RaiseBat),
                CreateBatsmanPicture(match, innings, pair.Player2.PlayerId, Pose.BatOnShoulder)
            ),
            Seconds: SecondsToShare,
            Sound: Sounds.LevelUp,
            Share: ("PARTNERSHIP", $"That's a brilliant partnership of {runs} runs from {fullNames}!", null)
        );
    }

    public static MatchHighlight OfPowerplay(Match match) =>
        new(
            "Powerplay!",
            match.GetCurrentInnings().BattingTeamName,
            Palette.Orange,
            DrawLightning,
            Seconds: 1.3f,
            Sound: Sounds.Chime
        );

    static void DrawLightning(SKCanvas canvas, SKRect area)
    {
        var gold = Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        canvas.DrawIcon(Icon.LightningBolt, area.MidX, area.MidY, area.Height * 1.05f, gold);
    }

    /// <summary>
    /// Announces the result from the manager's point of view, or neutrally if they were watching other clubs. The
    /// winners are shown celebrating.
    /// </summary>
    public static MatchHighlight OfResult(Match match, int ownTeamId)
    {
        var (text, color, seconds, sound) = match.OutcomeFor(ownTeamId) switch
        {
            MatchOutcome.Won => ("You win!", Palette.Gold, LongSeconds, Sounds.Victory),
            MatchOutcome.Tied => ("A tie!", Palette.Cyan, 1.8f, Sounds.Chime),
            MatchOutcome.Watched => ("It's over!", Palette.Cyan, 1.8f, Sounds.Chime),
            _ => ("You lose", Palette.Muted, 1.8f, Sounds.Groan),
        };
        return new(text, Format.Capitalized(match.ResultMessage), color, CreateResultPicture(match), seconds, sound);
    }

    /// <summary>
    /// Returns a picture of a player of the winning side or, after a tie, of both sides shaking hands.
    /// </summary>
    static Sprites.Sprite CreateResultPicture(Match match)
    {
        PlayerAppearance home = MatchShirts.GetShirt(match, home: true).CreateAppearance();
        PlayerAppearance away = MatchShirts.GetShirt(match, home: false).CreateAppearance(1);
        if (match.WinnerTeamId == Match.NoTeam)
            return (canvas, area) =>
            {
                float x = area.MidX - area.Height * .1f;
                AfterMatchPlayers.ShakeHands(canvas, x, area.Bottom, area.Height, home, away);
            };
        var winner = match.WinnerTeamId == match.AwayTeamId ? away : home;
        return (canvas, area) => Athlete.Draw(canvas, area.MidX, area.Bottom, area.Height, winner, Pose.RaiseBat);
    }

    static Sprites.Sprite PlaceSideBySide(Sprites.Sprite left, Sprites.Sprite right) =>
        (canvas, area) =>
        {
            left(canvas, area.Moved(-area.Height * .3f, 0));
            right(canvas, area.Moved(area.Height * .1f, 0));
        };

    static string GetLastName(MatchInnings innings, PartnershipPlayer player)
    {
        var record = innings.BattingScoreCard.Find(batsman => batsman.PlayerId == player.PlayerId);
        return record?.GetLastName() ?? Player.GetLastName(player.PlayerName);
    }

    static string GetPlayerName(Match match, int playerId) => match.GetPlayer(playerId)?.Name ?? "";

    /// <summary>A batsman's name, runs and balls: "Harry Hunt 51 (16)".</summary>
    static string DescribeFigures(MatchInnings innings, int batsmanId)
    {
        var record = innings.BattingScoreCard.Find(batsman => batsman.PlayerId == batsmanId);
        if (record == null)
            return "";
        string name = record.PlayerName.Length > MaxNameLength ? record.GetLastName() : record.PlayerName;
        return $"{name} {record.RunsScored} ({record.BallsFaced})";
    }

    /// <summary>
    /// Returns a picture of a batsman. A left-hander faces the edge of the page, and is moved inwards to leave room for
    /// the bat.
    /// </summary>
    static Sprites.Sprite CreateBatsmanPicture(Match match, MatchInnings innings, int playerId, Pose pose)
    {
        bool isLeftHanded = match.GetPlayer(playerId)?.IsLeftHanded() == true;
        var appearance = MatchShirts
            .GetShirt(match, home: innings.IsHomeTeam)
            .CreateAppearance(
                playerId,
                isLeftHanded,
                age: match.AgeOf(playerId),
                complexion: match.ComplexionOf(playerId)
            );
        return (canvas, area) =>
        {
            float x = isLeftHanded ? area.MidX + area.Height * .15f : area.MidX;
            Athlete.Draw(canvas, x, area.Bottom, area.Height, appearance, pose);
        };
    }

    static Sprites.Sprite CreateBowlerPicture(Match match, MatchInnings innings, int playerId)
    {
        var appearance = MatchShirts
            .GetShirt(match, home: !innings.IsHomeTeam)
            .CreateAppearance(playerId, age: match.AgeOf(playerId), complexion: match.ComplexionOf(playerId));
        return (canvas, area) => Athlete.Draw(canvas, area.MidX, area.Bottom, area.Height, appearance, Pose.Celebrate);
    }
}
