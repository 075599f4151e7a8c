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
    (string Title, string Words, Player? Player)? Share = null
)
{
    const float Long = 2.1f;
    const float TimeToShare = 3;

    /// <summary>
    /// If a player's name has more characters than this, only his surname is shown, to leave room for the runs.
    /// </summary>
    const int MaxNameLength = 26;

    public bool IsGreat => Seconds >= Long;

    /// <summary>Celebrates a four, a six or a wicket. A third wicket in a row is celebrated as a hat-trick.</summary>
    public static MatchHighlight OfBall(Match match, MatchEvent ball)
    {
        var innings = match.InningsOf(ball);
        if (ball.EventType != EventKind.Out)
            return new(
                ball.Runs == 6 ? "Six!" : "Four!",
                Figures(innings, ball.BatsmanId),
                ball.Runs == 6 ? Palette.Violet : Palette.Blue,
                Batsman(match, innings, ball.BatsmanId, ball.Runs == 6 ? Pose.Pull : Pose.CoverDrive)
            );

        int batsman = ball.RunOutBatsmanId != 0 ? ball.RunOutBatsmanId : ball.BatsmanId;
        if (match.IsHatTrick(ball))
            return new(
                "Hat-trick!",
                $"{Name(match, ball.BowlerId)}, three in a row",
                Palette.Gold,
                Bowler(match, innings, ball.BowlerId),
                Long,
                Sounds.LevelUp
            );
        return new(
            ball.ModeOfDismissal switch
            {
                Dismissal.Bowled => "Bowled!",
                Dismissal.LegBefore => "LBW!",
                Dismissal.Caught or Dismissal.CaughtBehind => "Caught!",
                Dismissal.Stumped => "Stumped!",
                _ => "Wicket!",
            },
            Figures(innings, batsman),
            Palette.Red,
            ball.ModeOfDismissal is Dismissal.Bowled or Dismissal.Stumped
                ? (canvas, r) => Equipment.DrawStumps(canvas, r.MidX, r.Bottom, r.Height * .8f, .8f)
                : Batsman(match, innings, batsman, Pose.Dismissed),
            1.3f
        );
    }

    /// <summary>
    /// Celebrates a milestone of a batsman, a bowler or a partnership. Null if the event isn't one. The scorecards must
    /// already include the event.
    /// </summary>
    public static MatchHighlight? OfFeat(Match match, MatchEvent feat) =>
        feat.EventType switch
        {
            EventKind.Fifty => OfBatsman(
                match,
                feat,
                "Fifty!",
                "HALF-CENTURY",
                $"{Name(match, feat.BatsmanId)} scores a fifty! Well played!"
            ),
            EventKind.Century => OfBatsman(
                match,
                feat,
                "Century!",
                "CENTURY",
                $"That's a CENTURY for {Name(match, feat.BatsmanId)}! What a player!"
            ),
            EventKind.WicketHaul
                when match.InningsOf(feat).BowlingScoreCard.Find(record => record.PlayerId == feat.BowlerId)
                    is { } bowler => new(
                $"{bowler.Wickets} wickets!",
                $"{bowler.PlayerName} {bowler.Figures}",
                Palette.Gold,
                Bowler(match, match.InningsOf(feat), feat.BowlerId),
                TimeToShare,
                Sounds.LevelUp,
                (
                    "WICKET HAUL",
                    $"That's a {bowler.Wickets}-wicket haul for {bowler.PlayerName}! Brilliant stuff!",
                    match.GetPlayer(feat.BowlerId)
                )
            ),
            _ when match.GetPartnershipMilestone(feat) is > 0 and var runs => OfPartnership(
                match,
                match.GetCurrentInnings().Partnerships[^1],
                runs
            ),
            _ => null,
        };

    static MatchHighlight OfBatsman(Match match, MatchEvent feat, string text, string title, string words)
    {
        var innings = match.InningsOf(feat);
        return new(
            text,
            Figures(innings, feat.BatsmanId),
            Palette.Gold,
            Batsman(match, innings, feat.BatsmanId, Pose.RaiseBat),
            TimeToShare,
            Sounds.LevelUp,
            (title, words, match.GetPlayer(feat.BatsmanId))
        );
    }

    static MatchHighlight OfPartnership(Match match, Partnership pair, int runs) =>
        new(
            $"{runs} together!",
            $"{Called(match, pair.Player1)} and {Called(match, pair.Player2)}",
            Palette.Gold,
            Both(
                Batsman(match, match.GetCurrentInnings(), pair.Player1.PlayerId, Pose.RaiseBat),
                Batsman(match, match.GetCurrentInnings(), pair.Player2.PlayerId, Pose.BatOnShoulder)
            ),
            TimeToShare,
            Sounds.LevelUp,
            (
                "PARTNERSHIP",
                $"That's a brilliant partnership of {runs} runs from {pair.Player1.PlayerName} and {pair.Player2.PlayerName}!",
                null
            )
        );

    public static MatchHighlight OfPowerplay(Match match) =>
        new(
            "Powerplay!",
            match.GetCurrentInnings().BattingTeamName,
            Palette.Orange,
            (canvas, r) =>
                canvas.Icon(
                    Icon.LightningBolt,
                    r.MidX,
                    r.MidY,
                    r.Height * 1.05f,
                    Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep)
                ),
            1.3f,
            Sounds.Chime
        );

    /// <summary>
    /// Announces the result from the manager's point of view, or neutrally if they were watching other clubs. The
    /// winners are shown celebrating.
    /// </summary>
    public static MatchHighlight OfResult(Match match, int ownTeamId)
    {
        var (words, color, seconds, sound) = match.OutcomeFor(ownTeamId) switch
        {
            MatchOutcome.Won => ("You win!", Palette.Gold, Long, Sounds.Victory),
            MatchOutcome.Tied => ("A tie!", Palette.Cyan, 1.8f, Sounds.Chime),
            MatchOutcome.Watched => ("It's over!", Palette.Cyan, 1.8f, Sounds.Chime),
            _ => ("You lose", Palette.Muted, 1.8f, Sounds.Groan),
        };
        PlayerAppearance home = MatchShirts.Of(match, home: true).Appearance();
        PlayerAppearance away = MatchShirts.Of(match, home: false).Appearance(1);
        return new(
            words,
            Format.Capitalized(match.ResultMessage),
            color,
            match.WinnerTeamId == Match.NoTeam
                ? (canvas, r) =>
                    AfterMatchPlayers.ShakeHands(canvas, r.MidX - r.Height * .1f, r.Bottom, r.Height, home, away)
                : (canvas, r) =>
                    Athlete.Draw(
                        canvas,
                        r.MidX,
                        r.Bottom,
                        r.Height,
                        match.WinnerTeamId == match.AwayTeamId ? away : home,
                        Pose.RaiseBat
                    ),
            seconds,
            sound
        );
    }

    static Sprites.Sprite Both(Sprites.Sprite one, Sprites.Sprite other) =>
        (canvas, r) =>
        {
            one(canvas, r.Moved(-r.Height * .3f, 0));
            other(canvas, r.Moved(r.Height * .1f, 0));
        };

    static string Called(Match match, PartnershipPlayer player) =>
        match.GetCurrentInnings().BattingScoreCard.Find(record => record.PlayerId == player.PlayerId)?.GetLastName()
        ?? Player.GetLastName(player.PlayerName);

    static string Name(Match match, int playerId) => match.GetPlayer(playerId)?.Name ?? "";

    static string Figures(MatchInnings innings, int batsmanId) =>
        innings.BattingScoreCard.Find(record => record.PlayerId == batsmanId) is { } record
            ? $"{(record.PlayerName.Length > MaxNameLength ? record.GetLastName() : record.PlayerName)} {record.RunsScored} ({record.BallsFaced})"
            : "";

    /// <summary>
    /// Draws a batsman. A left-hander faces the edge of the page, and is moved inwards to leave room for the bat.
    /// </summary>
    static Sprites.Sprite Batsman(Match match, MatchInnings innings, int playerId, Pose pose)
    {
        bool leftHanded = match.GetPlayer(playerId)?.BatsLeftHanded() == true;
        var look = MatchShirts
            .Of(match, home: innings.IsHomeTeam)
            .Appearance(playerId, leftHanded, age: match.AgeOf(playerId));
        return (canvas, r) =>
            Athlete.Draw(canvas, r.MidX + (leftHanded ? r.Height * .15f : 0), r.Bottom, r.Height, look, pose);
    }

    static Sprites.Sprite Bowler(Match match, MatchInnings innings, int playerId)
    {
        var look = MatchShirts.Of(match, home: !innings.IsHomeTeam).Appearance(playerId, age: match.AgeOf(playerId));
        return (canvas, r) => Athlete.Draw(canvas, r.MidX, r.Bottom, r.Height, look, Pose.Celebrate);
    }
}
