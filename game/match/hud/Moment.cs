namespace Vantrel.Game;

/// <summary>Something in a match that everybody talks about, as it is celebrated.</summary>
/// <param name="Text">What is shouted.</param>
/// <param name="Note">Whose moment it is.</param>
/// <param name="Picture">Drawn on the ground of the area, as high as it.</param>
/// <param name="Sound">Empty: the ground itself is heard.</param>
/// <param name="Share">Title and words for a picture of it; null: it is nothing to send to others.</param>
sealed record Moment(string Text, string Note, SKColor Color, Sprites.Sprite Picture, float Seconds = 1.1f, string Sound = "", (string Title, string Words)? Share = null)
{
    const float Long = 2.1f, TimeToShare = 3;

    public bool IsGreat => Seconds >= Long;

    /// <summary>A four, a six or a wicket. A third wicket in a row is more than that.</summary>
    public static Moment OfBall(Match match, MatchEvent ball)
    {
        if (ball.event_type != "out")
            return new(
                ball.runs == 6 ? "Six!" : "Four!", Figures(match, ball.batsman_id), ball.runs == 6 ? Palette.Violet : Palette.Blue,
                Batsman(match, ball.batsman_id, ball.runs == 6 ? Pose.Pull : Pose.CoverDrive));

        int batsman = ball.runout_batsman_id != 0 ? ball.runout_batsman_id : ball.batsman_id;
        if (match.isHatTrick(ball)) return new("Hat-trick!", $"{Name(match, ball.bowler_id)}, three in a row", Palette.Gold, Bowler(match, ball.bowler_id), Long, Sounds.LevelUp);
        return new(
            ball.mode_of_dismissal switch { "BOWLED" => "Bowled!", "LBW" => "LBW!", "CAUGHT" or "CAUGHT_BEHIND" => "Caught!", _ => "Wicket!" },
            Figures(match, batsman), Palette.Red,
            ball.mode_of_dismissal == "BOWLED" ? (canvas, r) => Equipment.Stumps(canvas, r.MidX, r.Bottom, r.Height * .8f, .8f) : Bowler(match, ball.bowler_id), 1.3f);
    }

    /// <summary>What a batsman, a bowler or a pair has reached; null for any other event.</summary>
    public static Moment? OfFeat(Match match, MatchEvent feat) => feat.event_type switch
    {
        "fifty" => OfBatsman(match, feat.batsman_id, "Fifty!", "HALF-CENTURY", $"{Name(match, feat.batsman_id)} scores a Fifty! Well played!"),
        "century" => OfBatsman(match, feat.batsman_id, "Century!", "CENTURY", $"Thats a CENTURY for {Name(match, feat.batsman_id)}! What a player!"),
        "wicket_haul" when match.getCurrentInnings().bowling_score_card.Find(record => record.player_id == feat.bowler_id) is { } bowler =>
            new($"{bowler.wickets} wickets!", $"{bowler.player_name} {bowler.wickets}/{bowler.runs_conceded}", Palette.Gold, Bowler(match, feat.bowler_id), TimeToShare, Sounds.LevelUp,
                ("WICKETS HAUL", $"Thats a {bowler.wickets} wicket haul for {bowler.player_name}! Brilliant Stuff")),
        _ => null,
    };

    static Moment OfBatsman(Match match, int player_id, string text, string title, string words) =>
        new(text, Figures(match, player_id), Palette.Gold, Batsman(match, player_id, Pose.Raise), TimeToShare, Sounds.LevelUp, (title, words));

    public static Moment OfPartnership(Match match, Partnership pair, int runs) => new(
        $"{runs} together!", $"{Player.getLastName(pair.player_1.player_name)} and {Player.getLastName(pair.player_2.player_name)}", Palette.Gold,
        Both(Batsman(match, pair.player_1.player_id, Pose.Raise), Batsman(match, pair.player_2.player_id, Pose.Stance)), TimeToShare, Sounds.LevelUp,
        ("PARTNERSHIP", $"Thats a brilliant {runs} runs Partnership from {pair.player_1.player_name} and {pair.player_2.player_name}!"));

    public static Moment OfPowerplay(Match match) => new(
        "Powerplay!", match.getCurrentInnings().batting_team_name, Palette.Orange,
        (canvas, r) => canvas.Icon(Icon.LightningBolt, r.MidX, r.MidY, r.Height * 1.05f, Fill.Down(Palette.GoldLight, Palette.Gold, Palette.GoldDeep)), 1.3f, Sounds.Chime);

    /// <summary>How it has ended for the manager. Whoever has won celebrates.</summary>
    public static Moment OfResult(Match match)
    {
        var (words, color, seconds, sound) = match.OutcomeFor(match.home_team_id) switch
        {
            MatchOutcome.Won => ("You win!", Palette.Gold, Long, Sounds.Victory),
            MatchOutcome.Tied => ("A tie!", Palette.Cyan, 1.8f, Sounds.Chime),
            _ => ("You lose", Palette.Quiet, 1.8f, Sounds.Groan),
        };
        var look = Shirts.Of(match, home: match.winner_team_id != match.away_team_id).Figure();
        return new(
            words, AppHelper.firstCharToUpper(match.result_message), color, (canvas, r) => Cricketer.Batsman(canvas, r.MidX, r.Bottom, r.Height, look, Pose.Raise), seconds, sound);
    }

    static Sprites.Sprite Both(Sprites.Sprite one, Sprites.Sprite other) => (canvas, r) =>
    {
        one(canvas, r.Moved(-r.Height * .3f, 0));
        other(canvas, r.Moved(r.Height * .1f, 0));
    };

    static string Name(Match match, int player_id) => match.getPlayer(player_id)?.name ?? "";

    static string Figures(Match match, int batsman_id) =>
        match.getCurrentInnings().batting_score_card.Find(record => record.player_id == batsman_id) is { } record
            ? $"{record.player_name} {record.runs_scored} ({record.balls_faced})" : "";

    /// <summary>A left-hander looks to the edge of the page, and needs room for his bat there.</summary>
    static Sprites.Sprite Batsman(Match match, int player_id, Pose pose)
    {
        bool leftHanded = match.getPlayer(player_id)?.getBattingStyleShortForm() == "LHB";
        var look = Shirts.Of(match, Craft.Batting).Figure(player_id);
        return (canvas, r) => Cricketer.Batsman(canvas, r.MidX + (leftHanded ? r.Height * .15f : 0), r.Bottom, r.Height, look, pose, leftHanded);
    }

    static Sprites.Sprite Bowler(Match match, int player_id)
    {
        var look = Shirts.Of(match, Craft.Bowling).Figure(player_id);
        return (canvas, r) => Cricketer.Fielder(canvas, r.MidX, r.Bottom, r.Height, look, Pose.Celebrate);
    }
}
