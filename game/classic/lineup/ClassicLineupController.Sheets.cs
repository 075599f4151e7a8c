namespace Vantrel.Game;

/// <summary>Opens the sheets in which the eleven, the batting order and the bowling order are edited.</summary>
public sealed partial class ClassicLineupController
{
    static readonly int[] allOvers = [.. Enumerable.Range(1, BowlingPlan.Overs)];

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
        // a manager who knows the lesson is only pointed to the Done button
        bool needsLesson = ShowsHints && !SkipKnownLesson(ClassicLessons.ElevenLessonKey, sheet.DoneButton);
        var lessonPlayer = needsLesson ? FindLessonPlayer(draft) : null;

        sheet.Part.ShowContents();
        sheet.Notes.Text = string.Join('\n', Notes);
        sheet.Notes.Active = Notes.Any();
        // the squad is initially sorted by batting stars
        sheet.Squad.Header.SortOrder = (SquadTable.BattingColumn, true);
        draft.Squad = [.. SortMissedFirst(draft.Squad)];
        ShowDraft(sheet, draft);
        if (lessonPlayer != null)
            TeachEleven(sheet, draft, lessonPlayer);

        WireSquad(sheet, draft);
        WireTools(sheet.TipsButton, sheet.OpponentButton, LineupTips.Eleven, "LINEUP_XI");
        ConfirmDiscarding(sheet, "LINEUP_XI", () => [draft.CaptainId, draft.KeeperId, .. draft.SelectedIds.Order()]);
        sheet.DoneButton.Pressed = () => ApplyEleven(sheet, draft);
    }

    void ShowDraft(ElevenSheet sheet, ElevenDraft draft)
    {
        int[] trainedIds = [.. Data.Players.Where(player => player.IsTrained).Select(player => player.Id)];
        sheet.ShowCount(draft.SelectedIds.Count, LineupRules.Eleven);
        sheet.Squad.Show(draft.Squad, draft.SelectedIds, draft.CaptainId, draft.KeeperId, trainedIds);
        foreach (var line in sheet.Squad.Lines)
        {
            line.Captain.Enabled = draft.CanBeCaptain(line.Player!);
            line.Keeper.Enabled = draft.CanBeKeeper(line.Player!);
        }
        sheet.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Data.OpponentLogoUrl);
        sheet.Strength.Show(
            CalculateStrength(draft.SelectedIds.Select(Lineup.FindPlayer)),
            CalculateOpponentStrength()
        );
        sheet.DoneButton.Alpha = draft.Problem == null ? 1 : .5f;
    }

    void WireSquad(ElevenSheet sheet, ElevenDraft draft)
    {
        foreach (var line in sheet.Squad.Lines)
        {
            line.Pressed = () =>
            {
                Game.Events.LogForNewManager("LINEUP_XI_PLAYER_CLICKED");
                ShowChange(draft.Toggle(line.Player!));
            };
            line.Captain.Pressed = () => ShowChange(draft.SetCaptain(line.Player!));
            line.Captain.DisabledPressed = line.Captain.Pressed;
            line.Keeper.Pressed = () => ShowChange(draft.SetKeeper(line.Player!));
            line.Keeper.DisabledPressed = line.Keeper.Pressed;
            line.PictureButton.Pressed = () => Show(new PlayerPopup(line.Player!));
        }
        sheet.SortButton.Pressed = () => PlayerSort.OpenChoice(Game, sheet.SortBy);
        sheet.Squad.Sorted += (criterion, isDescending) =>
        {
            draft.Squad = criterion.Order(Data.Players, isDescending);
            ShowDraft(sheet, draft);
        };
        sheet.Squad.Header.Sorted += (column, _) => LogSort(column);

        // shows the eleven after a change, or why the change isn't allowed
        void ShowChange(string? refusal)
        {
            if (refusal == null)
                Game.Dialogs.HideToast();
            else
                Game.Dialogs.ShowToast(refusal);
            ShowDraft(sheet, draft);
            PointAtDone(sheet.DoneButton, draft.Problem);
        }
    }

    void LogSort(int column)
    {
        string? name = column switch
        {
            SquadTable.BattingColumn => "BAT",
            SquadTable.BowlingColumn => "BALL",
            SquadTable.KeepingColumn => "WK",
            _ => null,
        };
        if (name != null)
            Game.Events.LogForNewManager($"LINEUP_XI_{name}SORT_CLICKED");
    }

    void ApplyEleven(ElevenSheet sheet, ElevenDraft draft)
    {
        if (draft.Problem is { } problem)
        {
            Game.Events.LogForNewManager("LINEUP_XI_SAVE_FAILED");
            Game.Dialogs.ShowToast(problem);
            return;
        }
        Game.Events.LogForNewManager("LINEUP_XI_SAVE_SUCCESS");
        int[] previousIds = [.. BatFirstOrder.BattingOrder];
        int[] leavingIds = [.. previousIds.Except(draft.SelectedIds)];
        int[] newIds = [.. draft.SelectedIds.Except(previousIds)];
        Lineup.ReplacePlayers(leavingIds, newIds, draft.KeeperId);
        // the captain and the wicket-keeper of this order are also those for bowling first
        BatFirstOrder.CaptainId = draft.CaptainId;
        BatFirstOrder.WicketKeeperId = draft.KeeperId;
        ApplySheet(sheet, Eleven);
        WarnAboutLateBatsman(previousIds);
    }

    /// <summary>
    /// Warns the manager if a new player in the eleven bats after weaker batsmen. This happens because he bats at the
    /// position of the player he replaces.
    /// </summary>
    /// <param name="previousIds">The IDs of the players who were in the eleven before.</param>
    void WarnAboutLateBatsman(int[] previousIds)
    {
        const float MinDifference = 2;
        float weakestStars = float.PositiveInfinity;
        foreach (var (i, batsman) in GetBatsmen(BatFirstOrder).Index())
        {
            bool isNew = !previousIds.Contains(batsman.Id);
            bool followsWeaker = weakestStars < batsman.BattingStars - MinDifference;
            if (isNew && followsWeaker)
            {
                Game.Dialogs.ShowToast(
                    $"{batsman.GetDisplayName()} bats at {i + 1}. You can drag him up the batting order."
                );
                return;
            }
            weakestStars = Math.Min(weakestStars, batsman.BattingStars);
        }
    }

    void OpenBatting()
    {
        var order = ShownOrder;
        var sheet = Show(new BattingSheet(extremes: showsBowlingFirst || Data.CanChooseExtremeAggression));
        int[] savedLevels = [.. order.GetAggressionValues()];
        sheet.Show(GetBatsmen(order), savedLevels, order.PowerplayOver, batsSecond: showsBowlingFirst);
        // the sheet can't show all levels, so it may show others than those that are saved
        int[] shownLevels = [.. sheet.Levels];
        var lessonOrder = TeachBatting(sheet);
        WireBatting(sheet);
        sheet.DoneButton.Pressed = Apply;

        void Apply()
        {
            Game.Events.LogForNewManager("LINEUP_BATTING_SAVE_SUCCESS");
            // the lesson has put the batsmen in a bad order, which isn't saved if the manager has left it as it was
            bool isLessonOrder = sheet.Players.SequenceEqual(lessonOrder);
            if (!isLessonOrder)
                Lineup.SetBattingOrder(order, sheet.Players);
            // a level that the manager hasn't changed stays as it was saved
            order.SetAggressionValues(KeepUnchangedLevels(savedLevels, shownLevels, sheet.Levels));
            order.PowerplayOver = sheet.Powerplay.FirstOver;
            ApplySheet(sheet, Batting);
        }
    }

    void WireBatting(BattingSheet sheet)
    {
        WireTools(sheet.TipsButton, sheet.OpponentButton, LineupTips.Batting, "LINEUP_BATTING", bowlersOnly: true);
        ConfirmDiscarding(sheet, "LINEUP_BATTING", () =>
            [sheet.Powerplay.FirstOver, .. sheet.Levels, .. sheet.Players.Select(player => player.Id)]
        );
        sheet.LeverMoved += () => Game.Events.LogForNewManager("LINEUP_BATTING_AGGRESSION_CLICKED");
        sheet.PlayerList.RowMoved += (_, _) => Game.Events.LogForNewManager("LINEUP_BATTING_PLAYER_PLACED");
        sheet.CopyButton.Pressed = () => CopyBatting(sheet);
    }

    /// <summary>Copies the batting order and the powerplay from the plan for batting first.</summary>
    void CopyBatting(BattingSheet sheet)
    {
        bool isSameOrder = sheet.Players.SequenceEqual(GetBatsmen(BatFirstOrder));
        bool isSamePowerplay = sheet.Powerplay.FirstOver == BatFirstOrder.PowerplayOver;
        if (isSameOrder && isSamePowerplay)
            Game.Dialogs.ShowToast(LineupDraft.SameBattingMessage);
        sheet.ShowOrder(GetBatsmen(BatFirstOrder));
        sheet.Powerplay.FirstOver = BatFirstOrder.PowerplayOver;
    }

    void OpenBowling()
    {
        var order = ShownOrder;
        var sheet = Show(new BowlingSheet());
        sheet.Plan.SetOvers(order, Lineup.FindPlayer);
        sheet.Show(Lineup.Bowlers, bowlsFirst: showsBowlingFirst);
        WireOvers(sheet);
        WireTools(sheet.TipsButton, sheet.OpponentButton, LineupTips.Bowling, "LINEUP_BOWLING");
        TeachBowling(sheet);
        ConfirmDiscarding(sheet, "LINEUP_BOWLING", () => allOvers.Select(over => sheet.Plan[over]?.Id ?? 0));
        sheet.CopyButton.Pressed = () => CopyBowling(sheet);
        Wire(
            sheet.ResetButton,
            () => sheet.Run(() => ResetBowling(sheet)),
            "LINEUP_BOWLING_RESET_CLICKED",
            onlyNew: true
        );
        sheet.DoneButton.Pressed = () => ApplyBowling(sheet, order);
    }

    void WireOvers(BowlingSheet sheet)
    {
        sheet.OverRefused = reason =>
        {
            if (sheet.Selected != null)
                Game.Events.LogForNewManager("LINEUP_BOWL_UNSUCCESSFUL");
            Game.Dialogs.ShowAssistantToast(reason);
        };
        sheet.OverChanged += (oldBowler, newBowler) =>
        {
            Game.Dialogs.HideToast();
            LogOverChange(oldBowler, newBowler);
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
    }

    void LogOverChange(Player? oldBowler, Player? newBowler)
    {
        string change = "REASSIGNED";
        if (newBowler == null)
            change = "REMOVED";
        else if (oldBowler == null)
            change = "ASSIGNED";
        Game.Events.LogForNewManager($"LINEUP_BOWL_{change}");
    }

    /// <summary>Copies all overs from the plan for batting first.</summary>
    void CopyBowling(BowlingSheet sheet)
    {
        var batFirstPlan = Lineup.CreatePlan(BatFirstOrder);
        bool isSamePlan = allOvers.All(over => sheet.Plan[over] == batFirstPlan[over]);
        if (isSamePlan)
            Game.Dialogs.ShowToast(LineupDraft.SameBowlingMessage);
        sheet.Plan.SetOvers(BatFirstOrder, Lineup.FindPlayer);
        sheet.ShowPlan();
    }

    async Task ResetBowling(BowlingSheet sheet)
    {
        if (!await ConfirmReset())
            return;
        sheet.Plan.Clear();
        sheet.ShowPlan();
    }

    void ApplyBowling(BowlingSheet sheet, MatchOrder order)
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
    }

    /// <summary>
    /// Shows the opponent's line-up, or a toast if the match has started while a sheet with this button was open.
    /// </summary>
    void OpenOpponent(bool bowlersOnly)
    {
        if (!HasOpponent)
        {
            Game.Dialogs.ShowToast("The match has started.");
            return;
        }
        var sheet = Show(new OpponentSheet());
        sheet.Show(
            Data.OpponentTeamName,
            Data.OpponentLogoUrl,
            Data.OpponentPowerplayText,
            bowlersOnly ? Data.OpponentBowlingOrder : Data.OpponentBattingOrder,
            Data.OpponentBowlingOrder
        );
    }
}
