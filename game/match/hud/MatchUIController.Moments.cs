namespace Vantrel.Game;

/// <summary>What is celebrated, and who is introduced. All of it is short, and a tap ends it.</summary>
public sealed partial class MatchUIController
{
    /// <summary>Both clubs are introduced.</summary>
    public Wait matchTeamsIntroAnimation(Match match) => Passing.Show(view.PopupContainer, new TeamsIntro(match, game.playOneShot)).Left();

    /// <summary>
    /// Batsman and bowler clash, and what came of it flies to the balls of the over, which get it next. Boundaries are told in
    /// their own way.
    /// </summary>
    public void playerCardClashAnim(MatchEvent ball)
    {
        const float radius = 26;
        view.Cards.Clash();
        if (ball.event_type != "out" && ball.runs is 4 or 6) return;
        var (mark, from) = (BallMark.Of(ball), view.Cards.Striker.OnScreen);
        var flying = view.Add(new Drawn((canvas, r) => mark.Draw(canvas, r.MidX, r.MidY, radius))
        {
            Anchor = default(SKPoint), Shift = new(from.MidX - radius, from.MidY - radius), Width = 2 * radius, Height = 2 * radius, Untouchable = true,
        });
        flying.ScaleTo(.75f, OversPanel.Flight);
        flying.FlyTo(view.Overs.Next, OversPanel.Flight, Ease.InOut).Then(flying.Destroy);
    }

    /// <summary>A four, a six or a wicket, seen a moment ago.</summary>
    public Wait ballEventAnimation(Match match, MatchEvent ball) => Celebrate(Moment.OfBall(match, ball));

    /// <summary>A fifty, a hundred or a haul of wickets.</summary>
    public async Task milestoneAnimation(Match match, MatchEvent match_event)
    {
        if (Moment.OfFeat(match, match_event) is { } moment) await Celebrate(moment);
    }

    /// <summary>The pair at the crease may have reached a round figure with a ball.</summary>
    public async Task partnershipAnimation(Match match, MatchEvent ball)
    {
        if (match.getPartnershipMilestone(ball) is > 0 and var runs) await Celebrate(Moment.OfPartnership(match, match.getCurrentInnings().partnership[^1], runs));
    }

    /// <summary>The match is over.</summary>
    public Wait resultAnimation(Match match) => Celebrate(Moment.OfResult(match));

    public Wait displayPowerPlayAnimation(Match match) => Celebrate(Moment.OfPowerplay(match));

    Wait Celebrate(Moment moment)
    {
        if (moment.Sound != "") game.playOneShot(moment.Sound);
        if (moment.IsGreat) view.Confetti.Burst(new(view.W / 2, view.StadiumContainer.OnScreen.MidY), 90, 900, size: 18);
        var band = new MomentBand(moment);
        band.Share.Pressed = () =>
        {
            var (title, words) = moment.Share!.Value;
            band.Share.Active = false;
            game.logEventOnServer($"F5_{title}_SHARE_CLICKED");
            game.shareScreenshot(title, words, view.StadiumContainer);
        };
        return Passing.Show(view.StadiumContainer, band).Left();
    }

    /// <summary>Somebody comes in to bat or to bowl.</summary>
    public async Task displayPlayerIntroAnimation(Match match, MatchEvent match_event)
    {
        const float seconds = 1.1f;
        bool bowls = match_event.event_type == "new_bowler";
        if (match.getPlayer(bowls ? match_event.bowler_id : match_event.batsman_id) is not { } player) return;
        await Tell(new(
            new JerseyView(Shirts.Of(match, bowls ? Craft.Bowling : Craft.Batting), 76, $"{player.jersey_number}"), player.name, bowls ? player.bowling_style : $"{player.batting_style} batter", seconds));
    }

    /// <summary>Between the innings: what the other side has to make.</summary>
    public Wait displayTarget(Match match)
    {
        const float seconds = 2.4f;
        var innings = match.second_innings;
        string logo = innings.is_home_team ? match.home_team_club_logo_url : match.away_team_club_logo_url;
        return Tell(new(
            new Picture(logo, 64) { Otherwise = "logo_0" }, $"Target {match.getScoreToPass() + 1}", $"{innings.batting_team_name} have {match.total_overs} overs", seconds));
    }

    /// <summary>What the over has brought.</summary>
    public Wait displayOverEndPanel(Match match)
    {
        const float seconds = 1.5f;
        var innings = match.getCurrentInnings();
        var over = innings.over_data[^1];
        string wickets = over.wickets switch { 0 => "", 1 => ", a wicket", _ => $", {over.wickets} wickets" };
        return Tell(new(
            new Medal(Icon.Cricket, Palette.Blue, 64), $"End of over {over.over_no}", Quantity.Of(over.runs, "run") + wickets, seconds,
            new Label($"{innings.total_runs}/{innings.total_wickets}", Letter.SmallScore)));
    }

    Wait Tell(MatchBanner banner) => Passing.Show(view.StadiumContainer, banner).Left();
}
