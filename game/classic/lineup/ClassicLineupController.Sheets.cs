namespace Vantrel.Game;

/// <summary>Opens the sheets in which the eleven, the batting order and the bowling order are edited.</summary>
public sealed partial class ClassicLineupController
{
    /// <summary>The sheet that was opened last. Null until one has been opened.</summary>
    PopupView? sheet;

    protected override async Task UntilSet()
    {
        if (sheet != null) await sheet.Left();
    }

    /// <summary>Asks for confirmation when a sheet with unsaved changes is closed.</summary>
    /// <param name="log">The sheet's name in the event log.</param>
    /// <param name="read">Returns all values that can be set on the sheet, to detect changes.</param>
    void Guard(PopupView sheet, string log, Func<IEnumerable<int>> read)
    {
        this.sheet = sheet;
        Run(async () =>
        {
            await sheet.Left();
            PointOn();
        });
        Game.Dialogs.Guard(sheet, "They only count when you press Done.", () => string.Join(' ', read()));
        Wire(sheet.CloseButton, sheet.Dismiss, $"{log}_CLOSE_CLICKED", onlyNew: true);
    }

    /// <param name="log">The sheet's name in the event log.</param>
    /// <param name="bowls">Whether the opponent's bowlers are shown rather than the whole eleven.</param>
    void WireTools(ToolButton tips, ToolButton opponent, string words, string log, bool bowls = false)
    {
        tips.Pressed = () => Run(() => ShowTips(words, log));
        opponent.Active &= HasOpponent;
        Wire(opponent, () => OpenOpponent(bowls), $"{log}_OPPONENT_CLICKED", onlyNew: true);
    }

    void OpenEleven()
    {
        var sheet = Show(new ElevenSheet());
        var draft = new ElevenDraft(First, Data.Players, Lineup.Bowls);
        var missing = !IsLearning || PointsOut(ClassicLessons.ElevenTold, sheet.Done) ? null : MakeRoom(draft);
        sheet.Part.ShowContents();
        (sheet.Others.Text, sheet.Others.Active) = (string.Join('\n', Missing), Missing.Any());
        // sorted by batting stars
        sheet.Squad.Head.By = (2, true);
        draft.Squad = [.. MissedFirst(draft.Squad)];
        Tell();
        if (missing != null)
            Teach(
                ClassicLessons.Eleven(LineupRules.Eleven - draft.Chosen.Count), sheet.Squad.Lines.First(line => line.Player == missing),
                () => PointAt(sheet.Done));
        foreach (var line in sheet.Squad.Lines)
        {
            line.Pressed = () =>
            {
                Game.Events.LogNewUser("LINEUP_XI_PLAYER_CLICKED");
                Do(draft.Toggle(line.Player!));
            };
            line.Captain.Pressed = line.Captain.Denied = () => Do(draft.NameCaptain(line.Player!));
            line.Keeper.Pressed = line.Keeper.Denied = () => Do(draft.NameKeeper(line.Player!));
            line.About.Pressed = () => Show(new PlayerPopup(line.Player!));
        }
        WireTools(sheet.Tips, sheet.Opponent, LineupTips.Eleven, "LINEUP_XI");
        sheet.Sort.Pressed = () => PlayerSort.Ask(Game, sheet.SortBy);
        sheet.Squad.Sorted += (by, down) =>
        {
            draft.Squad = by.Order(Data.Players, down);
            Tell();
        };
        sheet.Squad.Head.Sorted += (column, _) =>
        {
            if (column is >= 2 and <= 4) Game.Events.LogNewUser($"LINEUP_XI_{new[] { "BAT", "BALL", "WK" }[column - 2]}SORT_CLICKED");
        };
        Guard(sheet, "LINEUP_XI", () => [draft.CaptainId, draft.KeeperId, .. draft.Chosen.Order()]);
        sheet.Done.Pressed = () =>
        {
            if (draft.Problem is { } problem)
            {
                Game.Events.LogNewUser("LINEUP_XI_SAVE_FAILED");
                Game.Dialogs.ShowToast(problem);
                return;
            }
            Game.Events.LogNewUser("LINEUP_XI_SAVE_SUCCESS");
            int[] before = [.. First.BattingOrder];
            foreach (var order in Lineup.Orders) LineupRules.Merge(order, draft.Chosen, draft.KeeperId);
            (First.CaptainId, First.WicketKeeperId) = (draft.CaptainId, draft.KeeperId);
            Take(sheet, Eleven);
            TellWhoBatsLate(before);
        };

        void Do(string? refusal)
        {
            if (refusal == null) Game.Dialogs.HideToast();
            else Game.Dialogs.ShowToast(refusal);
            Tell();
            PointOn(sheet.Done, draft.Problem);
        }

        void Tell()
        {
            sheet.ShowCount(draft.Chosen.Count, LineupRules.Eleven);
            sheet.Squad.Show(
                draft.Squad, draft.Chosen, draft.CaptainId, draft.KeeperId,
                [.. Data.Players.Where(player => player.IsTrained).Select(player => player.Id)]);
            foreach (var line in sheet.Squad.Lines) (line.Captain.Enabled, line.Keeper.Enabled) = (draft.CanLead(line.Player!), draft.CanKeep(line.Player!));
            sheet.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Data.OpponentLogoUrl);
            sheet.Strength.Show(Strength(draft.Chosen.Select(Lineup.PlayerOf)), OpponentStrength());
            sheet.Done.Alpha = draft.Problem == null ? 1 : .5f;
        }
    }

    /// <summary>
    /// Tells the manager if a player who is new in the eleven bats behind weaker batsmen: newcomers take the places of those whom they replace.
    /// </summary>
    void TellWhoBatsLate(int[] before)
    {
        const float Better = 2;
        var side = Batsmen(First).ToList();
        int late = side.FindIndex(player => !before.Contains(player.Id)
            && side.TakeWhile(other => other != player).Any(other => other.BattingStars < player.BattingStars - Better));
        if (late >= 0) Game.Dialogs.ShowToast($"{side[late].GetDisplayName()} bats at {late + 1}. You can drag him up in the batting order.");
    }

    void OpenBatting()
    {
        var (sheet, order) = (Show(new BattingSheet(extremes: isSecond || Data.CanChooseSecondaryAggressionValue)), Order);
        int[] stored = [.. order.GetAggressionValues()];
        sheet.Show(Batsmen(order), stored, order.PowerplayOver, chases: isSecond);
        int[] seen = [.. sheet.Levels];
        var lesson = TeachBatting(sheet);
        WireTools(sheet.Tips, sheet.Opponent, LineupTips.Batting, "LINEUP_BATTING", bowls: true);
        Guard(sheet, "LINEUP_BATTING", () =>
            [sheet.Powerplay.Start, .. sheet.Levels, .. sheet.Players.Select(player => player.Id)]);
        sheet.Tuned += () => Game.Events.LogNewUser("LINEUP_BATTING_AGGRESSION_CLICKED");
        sheet.Places.Sorted += (_, _) => Game.Events.LogNewUser("LINEUP_BATTING_PLAYER_PLACED");
        sheet.Copy.Pressed = () =>
        {
            if (sheet.Players.SequenceEqual(Batsmen(First)) && sheet.Powerplay.Start == First.PowerplayOver) Game.Dialogs.ShowToast(LineupDraft.BatAlike);
            sheet.Arrange(Batsmen(First));
            sheet.Powerplay.Start = First.PowerplayOver;
        };
        sheet.Done.Pressed = () =>
        {
            Game.Events.LogNewUser("LINEUP_BATTING_SAVE_SUCCESS");
            if (!sheet.Players.SequenceEqual(lesson)) Lineup.Bat(order, sheet.Players);
            order.SetAggressionValues(Levels(stored, seen, sheet.Levels));
            order.PowerplayOver = sheet.Powerplay.Start;
            Take(sheet, Batting);
        };
    }

    void OpenBowling()
    {
        var (sheet, order) = (Show(new BowlingSheet()), Order);
        sheet.Plan.Take(order, Lineup.PlayerOf);
        sheet.Show(Lineup.Bowlers, first: isSecond);
        sheet.Refused = why =>
        {
            if (sheet.Chosen != null) Game.Events.LogNewUser("LINEUP_BOWL_UNSUCCESSFUL");
            Game.Dialogs.ShowBubbleToast(why);
        };
        sheet.Changed += (before, now) =>
        {
            Game.Dialogs.HideToast();
            Game.Events.LogNewUser($"LINEUP_BOWL_{(now == null ? "REMOVED" : before == null ? "ASSIGNED" : "REASSIGNED")}");
            // a manager who has assigned an over doesn't need the lesson about it
            if (now != null) Game.Told.Add(ClassicLessons.BowlingTold);
            PointOn(sheet.Done, sheet.Plan.Problem());
        };
        sheet.Shared += () =>
        {
            Game.Dialogs.HideToast();
            PointOn(sheet.Done, sheet.Plan.Problem());
        };
        sheet.BowlerPressed += () =>
        {
            // the toast that asked the manager to press a bowler is no longer needed
            Game.Dialogs.HideToast();
            Game.Events.LogNewUser("LINEUP_BOWLING_PLAYER_CLICKED");
        };
        sheet.OverPressed += () => Game.Events.LogNewUser("LINEUP_BOWLING_OVER_CLICKED");
        WireTools(sheet.Tips, sheet.Opponent, LineupTips.Bowling, "LINEUP_BOWLING");
        TeachBowling(sheet);
        Guard(sheet, "LINEUP_BOWLING", () =>
            Enumerable.Range(1, OversPlan.Overs).Select(over => sheet.Plan[over]?.Id ?? 0));
        sheet.Copy.Pressed = () =>
        {
            var other = Lineup.PlanOf(First);
            if (Enumerable.Range(1, OversPlan.Overs).All(over => sheet.Plan[over] == other[over])) Game.Dialogs.ShowToast(LineupDraft.BowlAlike);
            sheet.Plan.Take(First, Lineup.PlayerOf);
            sheet.Tell();
        };
        Wire(sheet.Reset, () => sheet.Run(async () =>
        {
            if (!await ConfirmsReset()) return;
            sheet.Plan.Clear();
            sheet.Tell();
        }), "LINEUP_BOWLING_RESET_CLICKED", onlyNew: true);
        sheet.Done.Pressed = () =>
        {
            if (sheet.Plan.Problem() is { } problem)
            {
                Game.Events.LogNewUser("LINEUP_BOWLING_SAVE_FAILED");
                Game.Dialogs.ShowToast(problem);
                return;
            }
            Game.Events.LogNewUser("LINEUP_BOWLING_SAVE_SUCCESS");
            Lineup.Bowl(order, sheet.Plan);
            Take(sheet, Bowling);
        };
    }

    /// <summary>Shows the opponent's line-up, or a toast if the match has begun: a sheet that was open at that time still has the button.</summary>
    void OpenOpponent(bool bowls)
    {
        var (batting, bowling) = (Data.OpponentBattingOrderData, Data.OpponentBowlingOrderData);
        if (HasOpponent) Show(new OpponentSheet()).Show(
            Data.OpponentTeamName, Data.OpponentLogoUrl, Data.OpponentMatchPowerplayString, bowls ? bowling : batting, bowling);
        else Game.Dialogs.ShowToast("The match has begun.");
    }
}
