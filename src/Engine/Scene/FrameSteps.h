#pragma once

// The parts of a frame that other files of the kernel bring. Only the loop calls them.
namespace frame_steps {
    void ResumeRoutines();
    void ResumeRoutinesAfterDrawing();
    void AdvanceTweens();
    void ChangeScenes();

    void DropRoutines();
    void DropTweens();
    void DropScenes();
}
