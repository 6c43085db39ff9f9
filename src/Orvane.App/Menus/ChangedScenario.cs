namespace Orvane.App;

/// <summary>Protects saved wars from changes of their scenario. If a new version lacks something that a war contains, the player is warned
/// before the war is loaded or the scenario is updated.</summary>
static class ChangedScenario
{
    const int mostNames = 6;

    /// <summary>Checks whether the war still fits its scenario, and asks the player if something would be lost. If the player wants to load
    /// it nevertheless, its present state is first copied to a save with another name. Returns false when the war must not be
    /// loaded.</summary>
    public static async Task<bool> mayGoOn(GlobalManager program, IReadOnlyList<string> copies)
    {
        SavedGame? save = null;
        ScenarioGap? gap = null;
        await program.worker(() =>
        {
            // Only an undamaged save is compared with the scenario, because a damaged one may contain anything.
            save = copies.Where(GameFolder.isSound).Select(SavedGame.read).FirstOrDefault(copy => copy != null);
            if (save != null && SavedGames.scenarioOf(save).scenario != null)
                gap = ScenarioGap.between(save.folder, PathGameData.pathToScenario(save.scenario.name));
        });
        if (save == null || gap is null or { isEmpty: true })
            return true;
        program.showBehindQuestion();
        if (gap.sides.Count > 0)
        {
            await program.alerts.showAlert("", L.str("ScenarioGap_Refused", inWords(gap, [])), MsBoxType.ERROR).answer;
            return false;
        }
        // In a match by e-mail, the turn that has arrived stays in a save of its own, so no copy is needed.
        if (save.isByEmail && !PathGameData.isAutosave(save.name))
            return await program
                .alerts.showAlert("", L.str("ScenarioGap_QuestionByEmail", inWords(gap, [])), MsBoxType.QUESTION, act: "Siege_GoOn")
                .answer;
        string kept = SavedGames.freeName(L.str("ScenarioGap_Kept", save.title), save.scenario.match);
        return await program
                .alerts.showAlert("", L.str("ScenarioGap_Question", inWords(gap, []), kept), MsBoxType.QUESTION, act: "Siege_GoOn")
                .answer && await isKept(program, save, kept);
    }

    static async Task<bool> isKept(GlobalManager program, SavedGame save, string name)
    {
        string problem = "";
        await program.worker(() =>
        {
            try
            {
                GameFolder.copy(save.folder, PathGameData.pathToSaveDir(name, save.scenario.match));
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                problem = failure.Message;
            }
        });
        if (problem != "")
            await program.alerts.showAlert(L.str("Alert_AutosaveFailed_Title"), problem, MsBoxType.ERROR).answer;
        return problem == "";
    }

    /// <summary>Returns a text that lists the saves which would lose something if the scenario were updated, and what that is. Empty when
    /// there are none.</summary>
    /// <param name="next">The folder of the new version of the scenario.</param>
    public static string harmedBy(string scenario, string next, IEnumerable<SavedGame> saves)
    {
        var names = ScenarioGap.namesIn(PathGameData.pathToScenario(scenario));
        return string.Join(
            "\n",
            from save in saves
            where save.scenario.name == scenario
            let gap = ScenarioGap.between(save.folder, next)
            where !gap.isEmpty
            group save.title by inWords(gap, names) into alike
            select $"{listed(alike.Distinct())} - {alike.Key}"
        );
    }

    /// <summary>Returns a text that lists what the war would lose, by name. If some names are unknown, it contains only the
    /// number.</summary>
    static string inWords(ScenarioGap gap, Dictionary<Guid, string> names)
    {
        List<string> all = [];
        add("ScenarioGap_Sides", gap.sides);
        add("ScenarioGap_Nations", gap.nations);
        add("ScenarioGap_Regions", gap.regions);
        add("ScenarioGap_Towns", gap.towns);
        add("ScenarioGap_Units", gap.units);
        return string.Join("; ", all);

        void add(string kind, IReadOnlyList<Guid> ids)
        {
            if (ids.Count > 0)
                all.Add(L.str(kind, told(ids)));
        }

        string told(IReadOnlyList<Guid> ids) => ids.All(names.ContainsKey) ? listed(ids.Select(id => names[id])) : $"{ids.Count}";
    }

    public static string listed(IEnumerable<string> names)
    {
        List<string> all = [.. names];
        return string.Join(", ", all.Take(mostNames)) + (all.Count > mostNames ? $" (+{all.Count - mostNames})" : "");
    }
}
