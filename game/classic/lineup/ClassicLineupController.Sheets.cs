namespace Vantrel.Game;

/// <summary>Opens the sheets in which the eleven, the batting order and the bowling order are edited.</summary>
public sealed partial class ClassicLineupController
{
    /// <summary>The most recently opened sheet. Null if none has been opened yet.</summary>
    PopupView? sheet;

    protected override async Task WaitForEditors()
    {
        if (sheet != null)
            await sheet.UntilClosed();
    }

    /// <summary>Asks for confirmation when a sheet with unsaved changes is closed.</summary>
    /// <param name="log">The sheet's name in the event log.</param>
    /// <param name="read">Returns all values that can be set on the sheet, to detect changes.</param>
    void ConfirmDiscarding(PopupView sheet, string log, Func<IEnumerable<int>> read)
    {
        this.sheet = sheet;
        Run(async () =>
        {
            await sheet.UntilClosed();
            PointAtNextSection();
        });
        Game.Dialogs.ConfirmDiscarding(sheet, "They're only kept if you press Done.", () => string.Join(' ', read()));
        Wire(sheet.CloseButton, sheet.Dismiss, $"{log}_CLOSE_CLICKED", onlyNew: true);
    }

    /// <param name="log">The sheet's name in the event log.</param>
    /// <param name="bowlersOnly">Whether to show only the opponent's bowlers, not the whole eleven.</param>
    void WireTools(ToolButton tips, ToolButton opponent, string tipsText, string log, bool bowlersOnly = false)
    {
        tips.Pressed = () => Run(() => ShowTips(tipsText, log));
        opponent.Active &= HasOpponent;
        Wire(opponent, () => OpenOpponent(bowlersOnly), $"{log}_OPPONENT_CLICKED", onlyNew: true);
    }

    void OpenEleven()
    {
        var sheet = Show(new ElevenSheet());
        var draft = new ElevenDraft(BatFirstOrder, Data.Players, Lineup.Bowls);
        var missing =
            !ShowsHints || SkipKnownLesson(ClassicLessons.ElevenLessonKey, sheet.DoneButton)
                ? null
                : FindLessonPlayer(draft);
        sheet.Part.ShowContents();
        sheet.Notes.Text = string.Join('\n', Notes);
        sheet.Notes.Active = Notes.Any();
        // the squad is initially sorted by batting stars, which are in column 2
        sheet.Squad.Header.SortOrder = (2, true);
        draft.Squad = [.. SortMissedFirst(draft.Squad)];
        Update();
        if (missing != null)
            Teach(
                ClassicLessons.Eleven(LineupRules.Eleven - draft.SelectedIds.Count),
                sheet.Squad.Lines.First(line => line.Player == missing),
                () => PointAt(sheet.DoneButton)
            );
        foreach (var line in sheet.Squad.Lines)
        {
            line.Pressed = () =>
            {
                Game.Events.LogForNewManager("LINEUP_XI_PLAYER_CLICKED");
                Apply(draft.Toggle(line.Player!));
            };
            line.Captain.Pressed = line.Captain.DisabledPressed = () => Apply(draft.SetCaptain(line.Player!));
            line.Keeper.Pressed = line.Keeper.DisabledPressed = () => Apply(draft.SetKeeper(line.Player!));
            line.PictureButton.Pressed = () => Show(new PlayerPopup(line.Player!));
        }
        WireTools(sheet.TipsButton, sheet.OpponentButton, LineupTips.Eleven, "LINEUP_XI");
        sheet.SortButton.Pressed = () => PlayerSort.OpenChoice(Game, sheet.SortBy);
        sheet.Squad.Sorted += (by, down) =>
        {
            draft.Squad = by.Order(Data.Players, down);
            Update();
        };
        sheet.Squad.Header.Sorted += (column, _) =>
        {
            if (column is >= 2 and <= 4)
                Game.Events.LogForNewManager($"LINEUP_XI_{new[] { "BAT", "BALL", "WK" }[column - 2]}SORT_CLICKED");
        };
        ConfirmDiscarding(sheet, "LINEUP_XI", () => [draft.CaptainId, draft.KeeperId, .. draft.SelectedIds.Order()]);
        sheet.DoneButton.Pressed = () =>
        {
            if (draft.Problem is { } problem)
            {
                Game.Events.LogForNewManager("LINEUP_XI_SAVE_FAILED");
                Game.Dialogs.ShowToast(problem);
                return;
            }
            Game.Events.LogForNewManager("LINEUP_XI_SAVE_SUCCESS");
            int[] before = [.. BatFirstOrder.BattingOrder];
            foreach (var order in Lineup.Orders)
                LineupRules.AdaptToEleven(order, draft.SelectedIds, draft.KeeperId);
            BatFirstOrder.CaptainId = draft.CaptainId;
            BatFirstOrder.WicketKeeperId = draft.KeeperId;
            ApplySheet(sheet, Eleven);
            WarnAboutLateBatsman(before);
        };

        void Apply(string? refusal)
        {
            if (refusal == null)
                Game.Dialogs.HideToast();
            else
                Game.Dialogs.ShowToast(refusal);
            Update();
            PointAtDone(sheet.DoneButton, draft.Problem);
        }

        void Update()
        {
            sheet.ShowCount(draft.SelectedIds.Count, LineupRules.Eleven);
            sheet.Squad.Show(
                draft.Squad,
                draft.SelectedIds,
                draft.CaptainId,
                draft.KeeperId,
                [.. Data.Players.Where(player => player.IsTrained).Select(player => player.Id)]
            );
            foreach (var line in sheet.Squad.Lines)
            {
                line.Captain.Enabled = draft.CanBeCaptain(line.Player!);
                line.Keeper.Enabled = draft.CanBeKeeper(line.Player!);
            }
            sheet.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Data.OpponentLogoUrl);
            sheet.Strength.Show(Strength(draft.SelectedIds.Select(Lineup.FindPlayer)), OpponentStrength());
            sheet.DoneButton.Alpha = draft.Problem == null ? 1 : .5f;
        }
    }

    /// <summary>
    /// Warns the manager if a new player in the eleven bats after weaker batsmen. This happens because he bats at the
    /// position of the player he replaces.
    /// </summary>
    void WarnAboutLateBatsman(int[] before)
    {
        const float Better = 2;
        var batsmen = Batsmen(BatFirstOrder).ToList();
        int lateIndex = batsmen.FindIndex(player =>
            !before.Contains(player.Id)
            && batsmen
                .TakeWhile(other => other != player)
                .Any(other => other.BattingStars < player.BattingStars - Better)
        );
        if (lateIndex >= 0)
            Game.Dialogs.ShowToast(
                $"{batsmen[lateIndex].GetDisplayName()} bats at {lateIndex + 1}. You can drag him up the batting order."
            );
    }

    void OpenBatting()
    {
        var sheet = Show(new BattingSheet(extremes: showsBowlingFirst || Data.CanChooseExtremeAggression));
        var order = ShownOrder;
        int[] stored = [.. order.GetAggressionValues()];
        sheet.Show(Batsmen(order), stored, order.PowerplayOver, batsSecond: showsBowlingFirst);
        int[] shownLevels = [.. sheet.Levels];
        var lesson = TeachBatting(sheet);
        WireTools(sheet.TipsButton, sheet.OpponentButton, LineupTips.Batting, "LINEUP_BATTING", bowlersOnly: true);
        ConfirmDiscarding(sheet, "LINEUP_BATTING", () =>
            [sheet.Powerplay.FirstOver, .. sheet.Levels, .. sheet.Players.Select(player => player.Id)]
        );
        sheet.LeverMoved += () => Game.Events.LogForNewManager("LINEUP_BATTING_AGGRESSION_CLICKED");
        sheet.PlayerList.RowMoved += (_, _) => Game.Events.LogForNewManager("LINEUP_BATTING_PLAYER_PLACED");
        sheet.CopyButton.Pressed = () =>
        {
            if (
                sheet.Players.SequenceEqual(Batsmen(BatFirstOrder))
                && sheet.Powerplay.FirstOver == BatFirstOrder.PowerplayOver
            )
                Game.Dialogs.ShowToast(LineupDraft.SameBattingMessage);
            sheet.ShowOrder(Batsmen(BatFirstOrder));
            sheet.Powerplay.FirstOver = BatFirstOrder.PowerplayOver;
        };
        sheet.DoneButton.Pressed = () =>
        {
            Game.Events.LogForNewManager("LINEUP_BATTING_SAVE_SUCCESS");
            if (!sheet.Players.SequenceEqual(lesson))
                Lineup.SetBattingOrder(order, sheet.Players);
            order.SetAggressionValues(Levels(stored, shownLevels, sheet.Levels));
            order.PowerplayOver = sheet.Powerplay.FirstOver;
            ApplySheet(sheet, Batting);
        };
    }

    void OpenBowling()
    {
        var sheet = Show(new BowlingSheet());
        var order = ShownOrder;
        sheet.Plan.SetOvers(order, Lineup.FindPlayer);
        sheet.Show(Lineup.Bowlers, bowlsFirst: showsBowlingFirst);
        sheet.OverRefused = why =>
        {
            if (sheet.Selected != null)
                Game.Events.LogForNewManager("LINEUP_BOWL_UNSUCCESSFUL");
            Game.Dialogs.ShowAssistantToast(why);
        };
        sheet.OverChanged += (oldBowler, newBowler) =>
        {
            Game.Dialogs.HideToast();
            Game.Events.LogForNewManager(
                $"LINEUP_BOWL_{(newBowler == null ? "REMOVED" : oldBowler == null ? "ASSIGNED" : "REASSIGNED")}"
            );
            // a manager who has assigned an over doesn't need the lesson about it
            if (newBowler != null)
                Game.SeenHints.Add(ClassicLessons.BowlingLessonKey);
            PointAtDone(sheet.DoneButton, sheet.Plan.FindProblem());
        };
        sheet.FreeOversAssigned += () =>
        {
            Game.Dialogs.HideToast();
            PointAtDone(sheet.DoneButton, sheet.Plan.FindProblem());
        };
        sheet.BowlerPressed += () =>
        {
            // the toast that asked the manager to press a bowler is no longer needed
            Game.Dialogs.HideToast();
            Game.Events.LogForNewManager("LINEUP_BOWLING_PLAYER_CLICKED");
        };
        sheet.OverPressed += () => Game.Events.LogForNewManager("LINEUP_BOWLING_OVER_CLICKED");
        WireTools(sheet.TipsButton, sheet.OpponentButton, LineupTips.Bowling, "LINEUP_BOWLING");
        TeachBowling(sheet);
        ConfirmDiscarding(sheet, "LINEUP_BOWLING", () =>
            Enumerable.Range(1, BowlingPlan.Overs).Select(over => sheet.Plan[over]?.Id ?? 0)
        );
        sheet.CopyButton.Pressed = () =>
        {
            var other = Lineup.PlanOf(BatFirstOrder);
            if (Enumerable.Range(1, BowlingPlan.Overs).All(over => sheet.Plan[over] == other[over]))
                Game.Dialogs.ShowToast(LineupDraft.SameBowlingMessage);
            sheet.Plan.SetOvers(BatFirstOrder, Lineup.FindPlayer);
            sheet.ShowPlan();
        };
        Wire(
            sheet.ResetButton,
            () =>
                sheet.Run(async () =>
                {
                    if (!await ConfirmReset())
                        return;
                    sheet.Plan.Clear();
                    sheet.ShowPlan();
                }),
            "LINEUP_BOWLING_RESET_CLICKED",
            onlyNew: true
        );
        sheet.DoneButton.Pressed = () =>
        {
            if (sheet.Plan.FindProblem() is { } problem)
            {
                Game.Events.LogForNewManager("LINEUP_BOWLING_SAVE_FAILED");
                Game.Dialogs.ShowToast(problem);
                return;
            }
            Game.Events.LogForNewManager("LINEUP_BOWLING_SAVE_SUCCESS");
            Lineup.SetBowlingPlan(order, sheet.Plan);
            ApplySheet(sheet, Bowling);
        };
    }

    /// <summary>
    /// Shows the opponent's line-up, or a toast if the match has started while a sheet with this button was open.
    /// </summary>
    void OpenOpponent(bool bowlersOnly)
    {
        var batting = Data.OpponentBattingOrder;
        var bowling = Data.OpponentBowlingOrder;
        if (HasOpponent)
            Show(new OpponentSheet())
                .Show(
                    Data.OpponentTeamName,
                    Data.OpponentLogoUrl,
                    Data.OpponentPowerplayText,
                    bowlersOnly ? bowling : batting,
                    bowling
                );
        else
            Game.Dialogs.ShowToast("The match has started.");
    }
}
