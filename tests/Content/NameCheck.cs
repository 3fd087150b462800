using System.Collections;
using System.Reflection;

namespace Tests;

/// <summary>
/// Checks every setting marked with <see cref="NamesAttribute"/> in tables, scenes and templates, and the names that code gives to
/// animators, for unresolved names.
/// </summary>
sealed class NameCheck(MapSO maps, CaptionSO captions, IReadOnlyList<SoundResourceSO> sounds)
{
    static readonly string[] Tags =
    [
        "SingletonObject",
        .. typeof(Const).GetFields().Where(f => f.Name.StartsWith("Tag", StringComparison.Ordinal)).Select(f => (string)f.GetValue(null)!),
    ];

    readonly HashSet<object> _read = new(ReferenceEqualityComparer.Instance);
    readonly HashSet<(Type, object)> _ids = [];
    readonly Queue<Template> _templates = new();

    /// <summary>The bones, parameters, states and tags of all animators.</summary>
    readonly HashSet<NameHash> _animatorNames = [];

    /// <summary>The names in cut-scene clips, whose animator may be part of another scene.</summary>
    readonly List<(string Location, string Name)> _animatorClips = [];
    SceneObject[] _built = [];

    public List<string> Mistakes { get; } = [];

    /// <summary>The action types found in state machines.</summary>
    public HashSet<Type> Actions { get; } = [];

    public void CheckTable(string file, ISettingsTable table)
    {
        var rows = (IEnumerable)table.GetType().GetField("_List")!.GetValue(table)!;
        var idOf = table.GetType().GetMethod("GetId");
        foreach (var row in rows)
        {
            var id = idOf?.Invoke(table, [row]);
            if (id != null && !_ids.Add((table.GetType(), id))) Mistakes.Add($"{file}, {id}: duplicate ID");
            Read(row, $"{file}, {id}");
        }
    }

    public void CheckAll()
    {
        foreach (var name in Catalogue.SceneNames.ToArray()) Check(name, () => Catalogue.Scene(name)!(Scenes.Active));
        foreach (var template in Catalogue.Templates.Concat(MobSpecies.All.Select(MobModel.Of))) Enqueue(template);
        while (_templates.TryDequeue(out var template)) Check($"template {template.Name}", () => template.Create());
    }

    /// <summary>
    /// Checks the names of bones, parameters, states, tags and events in code and cut-scenes, once all animators are known. An animator
    /// ignores unknown ones, because controllers differ, so a misspelt one would go unnoticed.
    /// </summary>
    public void CheckAnimatorNames(IEnumerable<CompiledCode> code)
    {
        var calls = code.SelectMany(c => c.CallsAfterStrings).ToList();
        var names = calls.Where(c => c.IsNext && c.Called is { Name: "op_Implicit" } && c.Called.DeclaringType == typeof(NameHash))
            .Select(c => (Location: $"{c.Caller.DeclaringType}.{c.Caller.Name}", Name: c.Text));
        foreach (var (location, name) in names.Concat(_animatorClips))
            if (name != "" && !_animatorNames.Contains(name)) Mistakes.Add($"{location}: no animator has \"{name}\"");

        var raised = calls.Where(c => c.Called.Name is nameof(AnimationClip.WithEvent) or nameof(KeyClip.Event)).Select(c => c.Text)
            .ToHashSet();
        foreach (var call in calls.Where(c => c.Called.Name is "Listen" or "AddListener" or "AddAnimEventListener"))
            if (call.Called.GetParameters()[0].ParameterType == typeof(string) && !raised.Contains(call.Text))
                Mistakes.Add($"{call.Caller.DeclaringType}.{call.Caller.Name}: no clip raises \"{call.Text}\"");
    }

    /// <summary>Templates are also found through the components that use them, such as pools.</summary>
    void Enqueue(Template template)
    {
        if (_read.Add(template)) _templates.Enqueue(template);
    }

    /// <summary>The objects built here never wake, so they need no running game.</summary>
    void Check(string scene, Action build)
    {
        var before = Scenes.Active.RootObjects.ToHashSet();
        SceneObject.Create("Check", _ =>
        {
            build();
            var roots = Scenes.Active.RootObjects.Where(o => !before.Contains(o) && o.Name != "Check").ToArray();
            foreach (var root in roots) root.SetActive(false);
            _built = [.. roots.SelectMany(r => r.GetAll<Component>()).Select(c => c.Object).Distinct()];
            foreach (var it in _built) CheckObject(scene, it);
            foreach (var root in roots) root.Destroy();
        }).Destroy();
        Loop.Step();
    }

    void CheckObject(string scene, SceneObject it)
    {
        foreach (var component in it.Components)
        {
            var title = component is StateMachine { Title: not "" } titled ? $" {titled.Title}" : "";
            var location = $"{scene}, {it.Path}, {component.GetType().Name}{title}";
            Read(component, location);
            if (component is StateMachine machine) CheckMachine(machine, location);
            if (component is Animator { Controller: { } controller } animator)
            {
                Mistakes.AddRange(controller.Validate().Select(m => $"{location}: {m}"));
                _animatorNames.UnionWith(animator.Bones.Select(b => NameHash.Of(b.Object.Name)));
                _animatorNames.UnionWith(controller.Parameters.Select(p => NameHash.Of(p.Name)));
                foreach (var state in controller.Layers.SelectMany(l => l.AllStates))
                    _animatorNames.UnionWith([state.ShortName, state.FullPath, state.Tag]);
            }
            if (component is Director { Sequence: { } sequence })
                foreach (var clip in sequence.Tracks.SelectMany(t => t.Clips))
                {
                    var place = $"{location}, {clip.GetType().Name} at {clip.Start} s";
                    Read(clip, place);
                    _animatorClips.Add((place, (clip as AnimatorSetBool)?._BoolName ?? (clip as AnimatorSetTrigger)?._TriggerName ?? ""));
                }
        }
    }

    void CheckMachine(StateMachine machine, string location)
    {
        foreach (var (name, target) in machine.States.SelectMany(s => s.Transitions).Concat(machine.GlobalTransitions))
            if (target != null && !HasState(machine, target))
                Mistakes.Add($"{location}, transition on \"{name}\": there is no state \"{target}\"");
        foreach (var action in machine.States.SelectMany(s => s.Actions))
        {
            Actions.Add(action.GetType() is { IsGenericType: true } type ? type.GetGenericTypeDefinition() : action.GetType());
            var error = (action as RequestPartnerChainAction)?.ErrorCheck() ?? (action as RPACheckPoint)?.ErrorCheck();
            if (!string.IsNullOrEmpty(error)) Mistakes.Add($"{location}, state {action.StateName}: {error}");
            Read(action, $"{location}, state {action.StateName}, {action.GetType().Name}", action);
        }
    }

    void Read(object owner, string location, FsmAction? action = null)
    {
        if (!_read.Add(owner)) return;
        if (owner is GroupId group)
        {
            foreach (var id in group.GetIds() ?? [group._Id ?? ""]) CheckName(Named.Sound, id, location, action);
            return;
        }
        foreach (var member in owner.GetType().GetMembers(BindingFlags.Instance | BindingFlags.Public))
        {
            var names = member.GetCustomAttribute<NamesAttribute>();
            var value = member switch
            {
                FieldInfo field => field.GetValue(owner),
                PropertyInfo property when names != null || property.PropertyType == typeof(Template) => property.GetValue(owner),
                _ => null,
            };
            foreach (var one in value is IEnumerable many and not string ? many.Cast<object?>() : [value])
            {
                if (one is Template template) Enqueue(template);
                else if (names != null) CheckName(names.Kind, TextOf(one), $"{location}, {member.Name}", action);
                else if (one is not (null or IDestroyable or FsmAction or Delegate) && IsOurs(one.GetType()))
                    Read(one, $"{location}, {member.Name}", action);
            }
        }
    }

    static bool IsOurs(Type type) => !type.IsEnum
        && (type.Assembly == typeof(Const).Assembly || type.Assembly == typeof(Tables).Assembly
        || type.Assembly == typeof(NameCheck).Assembly);

    static string TextOf(object? value) => value switch
    {
        Var<string> setting => setting.Or(""),
        _ => value?.ToString() ?? "",
    };

    void CheckName(Named what, string name, string location, FsmAction? action)
    {
        if (name != "" && !Exists(what, name, action)) Mistakes.Add($"{location}: there is no {what} \"{name}\"");
    }

    bool Exists(Named what, string name, FsmAction? action) => what switch
    {
        Named.Sound or Named.Voice or Named.Music => (new GroupId(name).GetIds() ?? [name]).All(id => sounds.Any(s => s.Contains(id))),
        Named.Object => _built.Any(o => IsInside(o.Transform, name)),
        Named.Talk => PartnerLines.Talks.Contains(name),
        Named.Caption => captions.Contains(name),
        Named.Layer => Layers.IndexOf(name) >= 0,
        Named.Tag => Tags.Contains(name) || _built.Any(o => o.Tag == name),
        // A map row may lack its scene as long as no built scene leads to it.
        Named.Map => maps.TryGet(name, out var map) && (_built.Length == 0 || Catalogue.Scene(map.MapSceneName) != null),
        Named.Scene => _built.Length == 0 || Catalogue.Scene(name) != null,
        Named.Template => Catalogue.Templates.Any(t => t.Name == name),
        Named.Event => action != null && !SendsElsewhere(action)
            ? Handles(action.Machine, action.StateName, name)
            : Machines.Any(m => Handles(m, null, name)),
        Named.OthersEvent => Machines.Any(m => Handles(m, null, name)),
        Named.State => action != null ? HasState(action.Machine, name) : Machines.Any(m => HasState(m, name)),
        Named.AnimatorParameter => Controllers.Any(c => c.Parameters.Any(p => p.Name == name)),
        Named.AnimatorState => Controllers.Any(c => c.Layers.Any(l => l.AllStates.Any(s => s.Name == name))),
        _ => throw new ArgumentOutOfRangeException(nameof(what)),
    };

    IEnumerable<StateMachine> Machines => _built.SelectMany(o => o.Components.OfType<StateMachine>());
    IEnumerable<AnimatorController> Controllers =>
        _built.SelectMany(o => o.Components.OfType<Animator>()).Select(a => a.Controller).OfType<AnimatorController>();

    /// <summary>Objects without components are found through those inside them.</summary>
    static bool IsInside(Transform? it, string name) => it != null && (it.Object.Name == name || IsInside(it.Parent, name));

    static bool SendsElsewhere(FsmAction action) => action.GetType().GetFields()
        .Any(f => f.FieldType == typeof(EventTarget) || f.FieldType == typeof(EventTarget?) && f.GetValue(action) != null);

    static bool HasState(StateMachine machine, string name) => machine.States.Any(s => s.Name == name);

    static bool Handles(StateMachine machine, string? state, string name) => machine.GlobalTransitions.ContainsKey(name)
        || machine.States.Any(s => (state == null || s.Name == state) && s.Transitions.ContainsKey(name));
}
