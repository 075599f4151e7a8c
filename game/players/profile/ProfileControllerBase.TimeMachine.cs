namespace Vantrel.Game;

/// <summary>The time machine, which makes a player both better and older.</summary>
public abstract partial class ProfileControllerBase<TView>
{
    bool hasTravelled;

    /// <summary>The skill for which the levels were last requested.</summary>
    string requestedSkill = "";

    /// <summary>Whether the manager has been led here to use the time machine, and hasn't done so yet.</summary>
    bool NeedsTimeMachine =>
        Args.PointsAtTimeMachine
            ? !hasTravelled
            : Args.ShowTimeMachineTutorial && !Game.SeenHints.Has(PlayerLessons.TravelledKey);

    protected void OpenTimeMachine()
    {
        LogTimeMachine("CLICKED");
        var skills = GetTimeMachineSkills();
        var view = Show(new TimeMachineView { GetGlintcoins = () => Game.Manager.Glintcoins });
        view.Glintcoins.Pressed = OpenGlintcoinsShop;
        view.Glintcoins.PlusButton!.Pressed = OpenGlintcoinsShop;
        view.Show(Player, [.. skills.Keys]);
        view.SkillSelected = skill =>
        {
            LogTimeMachine($"{skill}_SELECTED");
            Run(() => LoadLevels(view, skill));
        };
        view.GrowButton.Pressed = () => Run(() => OfferSelectedLevel(view, skills));
        string firstSkill = ChooseFirstSkill(skills.Keys);
        Run(() => LoadLevels(view, firstSkill));
        if (NeedsTimeMachine)
            Game.Assistant.PointAt(view.GrowButton, Direction.Down);
    }

    /// <summary>
    /// Returns the names of the skills that the time machine can raise, by their keys, in the order in which to show
    /// them.
    /// </summary>
    OrderedDictionary<string, string> GetTimeMachineSkills()
    {
        var keys = Profile.TimeMachineSkillKeys;
        // an empty list from the server means all skills
        if (keys.Count == 0)
            keys = [.. PlayerSkill.All.Select(skill => skill.Key)];
        var names = new OrderedDictionary<string, string>();
        foreach (var (i, key) in keys.Index())
            names[key] = Profile.TimeMachineSkillNames.ElementAtOrDefault(i) ?? PlayerSkill.NameOf(key);
        return names;
    }

    // 7 is Division VII, in which the time machine becomes available
    void LogTimeMachine(string action) => Game.Events.LogSalesEvent($"7_PLAYER_TIME_MACHINE_{action}");

    /// <summary>Returns the skill whose levels are shown first. The tutorial starts with bowling.</summary>
    string ChooseFirstSkill(IReadOnlyList<string> skills)
    {
        bool canStartTutorial = Args.ShowTimeMachineTutorial && skills.Contains(SkillKey.BowlingMain);
        if (canStartTutorial && TryMarkAsSeen("show_time_machine_tutorial_preference"))
            return SkillKey.BowlingMain;
        return skills[0];
    }

    /// <summary>
    /// Shows the levels to which a skill can be raised, unless the manager has selected another skill in the meantime.
    /// </summary>
    async Task LoadLevels(TimeMachineView view, string skill)
    {
        requestedSkill = skill;
        var data = await Request(ApiHelper.GetTimeMachineLevels(Args.Id, skill));
        bool hasSelectedOther = requestedSkill != skill;
        if (hasSelectedOther)
            return;
        if (data != null)
            view.Show(skill, data);
        // if the request has failed, go back to the skill that is still shown
        else if (view.ShownSkill != "")
            view.SelectedSkill = view.ShownSkill;
        else
            view.ClosePopup();
    }

    /// <summary>
    /// Raises a skill to the selected level if the manager has enough Glintcoins, and confirms that they want it.
    /// </summary>
    /// <param name="skillNames">The names of the skills, by their keys, as they were when the time machine was opened.
    /// The profile may have been reloaded since, with the skills in another order.</param>
    async Task OfferSelectedLevel(TimeMachineView view, IReadOnlyDictionary<string, string> skillNames)
    {
        if (view.SelectedLevel is not { } level)
            return;
        string skill = view.ShownSkill;
        string skillName = skillNames[skill];
        LogTimeMachine($"{skill}_{level.LevelName}_{level.GlintcoinsRequired}_CREDITS_CLICKED");
        if (Game.Manager.Glintcoins < level.GlintcoinsRequired)
        {
            await OfferGlintcoins(level);
            return;
        }

        string newAge = new Player { Age = level.ResultingAge }.GetDisplayAge();
        string question = $"Increase his {skillName} to {level.LevelName}? He'll be {newAge} old.";
        bool isConfirmed = await Game.Dialogs.Confirm("Confirm", question, "OK", "Cancel");
        LogTimeMachine(isConfirmed ? "CREDITS_CONFIRMED" : "CREDITS_CANCELLED");
        if (isConfirmed)
            await RaiseSkill(view, skill, skillName, level);
    }

    async Task RaiseSkill(TimeMachineView view, string skill, string skillName, TimeMachineLevel level)
    {
        var request = ApiHelper.UseTimeMachine(Args.Id, skill, level.Level);
        var result = await Request(request, refused: refusal => HandleRefusal(view, refusal, level));
        if (result == null)
            return;
        hasTravelled = true;
        await view.AnimateTravel();
        view.ClosePopup();
        await ShowTravelResult(result, PlayerSkill.DisciplineOf(skill));
        if (Args.ShowTimeMachineTutorial)
            Game.Assistant.Advise(PlayerLessons.BackFromTimeMachine(Player.Name, skillName));
        Refresh();
    }

    /// <summary>Shows how the player has improved. Completes when the manager has closed the popup.</summary>
    async Task ShowTravelResult(TimeMachineResult result, Discipline discipline)
    {
        Player.SkillIndex = result.SkillIndex;
        var report = new PlayerTrainingReport
        {
            Player = Player,
            SkillIndexIncrease = result.SkillIndexIncrease,
            SkillGains = result.SkillGains,
        };
        var popup = new TrainingReportPopup(report, "Back from the time machine", discipline, starsBefore: null);
        await UntilBackFrom(Show(popup));
    }

    void HandleRefusal(TimeMachineView view, ApiResponse refusal, TimeMachineLevel level)
    {
        if (refusal.Status == ResponseStatus.GlintcoinsRequired)
        {
            Run(() => OfferGlintcoins(level));
            return;
        }
        // any other refusal means that the player has changed since the time machine was opened
        view.ClosePopup();
        Game.Dialogs.ShowToast(refusal);
        Refresh();
    }

    async Task OfferGlintcoins(TimeMachineLevel level)
    {
        Game.Events.LogSalesEvent("TIME_MACHINE_CREDITS_FAILED");
        int missing = (int)(level.GlintcoinsRequired - Game.Manager.Glintcoins);
        string question = $"Oops, you need {Quantity.Of(missing, "more Glintcoin")} to get to {level.LevelName}!";
        if (await Game.Dialogs.Confirm("Glintcoins", question, "Shop", "Not now"))
            OpenGlintcoinsShop();
    }

    void OpenGlintcoinsShop() => Game.OpenGlintcoinsShop("time_machine_player_profile");
}
