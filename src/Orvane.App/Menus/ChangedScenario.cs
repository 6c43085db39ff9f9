namespace Orvane.App;

/// <summary>Warns the player if a scenario has changed since a war was saved, or is about to change, and the
/// war would lose something by it.</summary>
static class ChangedScenario
{
    const int mostNames = 6;

    /// <summary>Returns false when the war must not be loaded. If it is loaded although it loses something, its present state is first
    /// copied to a save with a name of its own.</summary>
    public static async Task<bool> mayGoOn(GlobalManager program, IReadOnlyList<string> copies)
    {
        SavedGame? save = null;
        ScenarioGap? gap = null;
        await program.worker(() =>
        {
            // A damaged copy could contain anything.
            save = copies.Where(GameFolder.isSound).Select(SavedGame.read).FirstOrDefault(copy => copy != null);
            if (save != null && SavedGames.scenarioOf(save).scenario != null)
                gap = ScenarioGap.between(save.folder, PathGameData.pathToScenario(save.scenario.name));
        });
        if (save == null || gap is null or { isEmpty: true })
            return true;
        // A war can be loaded at the start of the program, before any menu is open.
        if (program.stage.screens.top == null)
            program.showMainMenu();
        if (gap.sides.Count > 0)
        {
            await program.alerts.showAlert("", L.str("ScenarioGap_Refused", inWords(gap, [])), MsBoxType.ERROR).answer;
            return false;
        }
        // The turn as it arrived is never overwritten, so no copy is needed.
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

    /// <summary>Returns which saves a new version of an installed scenario would harm, and what each would lose, as text for the
    /// player. Empty when there are none.</summary>
    /// <param name="next">The folder of the new version.</param>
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

    /// <summary>Describes the gap for the player. If a name is unknown, only the number of things is shown.</summary>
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
